/*
 * Desktop version of the review request, which succeeds after 0.3 seconds and shows nothing;
 * Launch only leaves a line in the service log.
 */
#include "engine/services/StoreReview.h"

#include "engine/loop/Waits.h"
#include "engine/services/ServiceLog.h"

namespace engine {
namespace {

class DesktopReview final : public StoreReview {
public:
    Task<> Request() override { co_await RealSeconds{0.3f}; }
    void Launch() override { ServiceLog::Write("review", "launched"); }
};

}  // namespace

Owned<StoreReview> StoreReview::MakeEveryday() { return MakeOwned<DesktopReview>(); }

}  // namespace engine
