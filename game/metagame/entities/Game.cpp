/*
 * Opens the inventory on the same state record that Game holds, which relies on _state being
 * declared, and so initialised, before _inventory.
 */
#include "game/metagame/entities/Game.h"

#include "game/common/AssertUtils.h"

namespace game {

Game::Game(std::shared_ptr<GameState> state)
    : _state(AssertUtils::NotNull(state, "state")), _inventory({_state, &_state->Inventory}) {}

}  // namespace game
