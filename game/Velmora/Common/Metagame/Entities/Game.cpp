/*
 * Wraps a game state and gives its inventory shared ownership of that same state.
 */
#include "game/Velmora/Common/Metagame/Entities/Game.h"

#include "game/Velmora/Common/Metagame/Utils/AssertUtils.h"

namespace game {

Game::Game(std::shared_ptr<GameState> state)
    : _state(AssertUtils::NotNull(state, "state")), _inventory({_state, &_state->Inventory}) {}

}  // namespace game
