#pragma once
#include "game/metagame/entities/IHasState.h"
#include "game/metagame/money/Inventory.h"
#include "game/metagame/state/GameState.h"

namespace game {

/// The saved game as the metagame's services see it. Cheap, so each call makes its own.
class Game final : public IHasState<GameState> {
public:
    explicit Game(std::shared_ptr<GameState> state);

    const std::shared_ptr<GameState>& State() const override { return _state; }
    game::Inventory& Inventory() { return _inventory; }

private:
    std::shared_ptr<GameState> _state;
    game::Inventory _inventory;
};

}  // namespace game
