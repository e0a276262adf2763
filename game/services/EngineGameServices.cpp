/*
 * Starts the engine's online services for the game and turns a failure into a log entry, so
 * whoever awaits Initialize carries on either way.
 */
#include "engine/container/Implements.h"
#include "engine/services/OnlineServices.h"
#include "game/common/Binding.h"
#include "game/common/log/DevLogs.h"
#include "game/services/IEngineGameServices.h"

namespace game {
namespace {

class EngineGameServices final : public Implements<IEngineGameServices> {
public:
    Task<> Initialize() override {
        try {
            // Awaited inside the try, because a failure of the task is thrown at this point.
            co_await OnlineServices::Current().Initialize();
        } catch (const std::exception&) {
            DevLogs::LogException(std::current_exception());
        }
    }
};

}  // namespace

BINDING(EngineGameServices) { builder.Bind<IEngineGameServices, EngineGameServices>(); }

}  // namespace game
