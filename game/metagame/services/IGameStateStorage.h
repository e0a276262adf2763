#pragma once
#include <memory>

namespace game {

struct GameState;

/// The saved game: get it, change it in place, save. All saves of a frame are one write, at its end.
class IGameStateStorage {
public:
    virtual ~IGameStateStorage() = default;
    virtual bool IsStateExists() = 0;
    virtual const std::shared_ptr<GameState>& Get() = 0;  // an error if there is none
    /// Makes this the saved game from now on.
    virtual void Save(std::shared_ptr<GameState> gameState) = 0;
    virtual void Save() = 0;
    /// Goes back to the last written state; a game that was never written is gone.
    virtual void Discard() = 0;
};

}  // namespace game
