/*
 * Enters BootstrapState when the container initialises Game, and passes any exception from that
 * entry to StartFailure, so a failed start is shown instead of escaping into the container.
 */
#include "game/start/Game.h"

#include "game/common/Binding.h"
#include "game/common/log/TechFunnelLogger.h"
#include "game/start/GameStateMachine.h"
#include "game/start/StartFailure.h"
#include "game/start/StartStates.h"

namespace game::Infrastructure {

BINDING(Game) { builder.BindInterfacesTo<Game>(); }

void Game::Initialize() {
    TechFunnelLogger::WriteEvent("Game.Initialize");
    try {
        StateMachine.Enter<BootstrapState>();
    } catch (...) {
        StartFailure::Show(std::current_exception());
    }
}

}  // namespace game::Infrastructure
