#pragma once
#include <memory>

namespace game {

struct GameState;

/// The saved game: get it, change it in place, save. All saves of a frame are one write, at its end.
class IGameStateStorage {
public:
    virtual ~IGameStateStorage() = default;
    virtual bool IsStateExists() = 0;
    virtual const std::shared_ptr<GameState>& Get() = 0;  // an error when there is none
    /// From now on this is the saved game.
    virtual void Save(std::shared_ptr<GameState> gameState) = 0;
    virtual void Save() = 0;
    /// Back to what was written last: one that never was is gone.
    virtual void Discard() = 0;
};

}  // namespace game
