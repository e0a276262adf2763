#pragma once
#include "engine/base/Errors.h"
#include "engine/container/Implements.h"
#include "game/metagame/services/IGameStateStorage.h"
#include "game/metagame/state/GameState.h"
#include "game/metagame/storage/GameStateSerializer.h"

namespace game {

/// A saved game in memory. It counts how often it is saved, and can be closed and reopened like a file.
struct MemoryGameStateStorage final : Implements<IGameStateStorage> {
    bool IsStateExists() override { return State != nullptr; }
    const std::shared_ptr<GameState>& Get() override {
        if (State == nullptr) throw InvalidOperationError("no game");
        return State;
    }
    void Save(std::shared_ptr<GameState> gameState) override {
        State = std::move(gameState);
        Save();
    }
    void Save() override {
        ++Saves;
        Saved = static_cast<IGameStateSerializer&>(Serializer).SerializeToBytes(*Get());
    }
    void Discard() override { State = nullptr; }
    void Restart() {  // unsaved changes are lost
        State =
            std::make_shared<GameState>(static_cast<IGameStateSerializer&>(Serializer).Deserialize<GameState>(Saved));
    }

    std::shared_ptr<GameState> State = std::make_shared<GameState>();
    int Saves = 0;

private:
    GameStateSerializer Serializer;
    std::string Saved = static_cast<IGameStateSerializer&>(Serializer).SerializeToBytes(GameState{});
};

}  // namespace game
