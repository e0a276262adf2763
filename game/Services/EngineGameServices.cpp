#include "engine/container/Implements.h"
#include "engine/services/OnlineServices.h"
#include "game/DefaultUtils/DebugLogs/DevLogs.h"
#include "game/Infrastructure/Installers/Binding.h"
#include "game/Services/IEngineGameServices.h"

namespace game {
namespace {

class EngineGameServices final : public Implements<IEngineGameServices> {
public:
    Task<> Initialize() override {
        try {
            co_await OnlineServices::Current().Initialize();
        } catch (const std::exception&) {
            DevLogs::LogException(std::current_exception());
        }
    }
};

}  // namespace

BINDING(EngineGameServices) { builder.Bind<IEngineGameServices, EngineGameServices>(); }

}  // namespace game
