/*
 * Starts the game by entering BootstrapState, from which the start states lead on to one another;
 * an exception that comes back out of that call is handed to StartFailure.
 */
#include "game/Infrastructure/Game.h"

#include "game/Analytic/TechFunnelLogger.h"
#include "game/Infrastructure/GameStateMachine/GameStateMachine.h"
#include "game/Infrastructure/GameStateMachine/StartStates.h"
#include "game/Infrastructure/Installers/Binding.h"
#include "game/Infrastructure/StartFailure.h"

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
