/*
 * The desktop version of the online services, which succeeds without a connection and logs that it
 * did, but only in the next frame.
 */
#include "engine/services/OnlineServices.h"

#include "engine/loop/Waits.h"
#include "engine/services/ServiceLog.h"

namespace engine {
namespace {

class DesktopOnlineServices final : public OnlineServices {
public:
    Task<> Initialize() override {
        co_await NextFrame{};
        ServiceLog::Write("online services", "initialized");
    }
};

}  // namespace

Owned<OnlineServices> OnlineServices::MakeEveryday() { return MakeOwned<DesktopOnlineServices>(); }

}  // namespace engine
