#pragma once
#include <string>

#include "engine/container/Implements.h"
#include "game/metagame/services/IGameStateStorage.h"

namespace game {
using namespace engine;

class IDeviceIdProvider;
class IGameStateSerializer;

/// Keeps the saved game in the preferences. An unreadable one is set aside there and counts as missing.
class GameStateStorage final : public Implements<IGameStateStorage> {
public:
    GameStateStorage(IGameStateSerializer* gameStateSerializer, IDeviceIdProvider* deviceIdProvider);

    bool IsStateExists() override;
    const std::shared_ptr<GameState>& Get() override;
    void Save(std::shared_ptr<GameState> gameState) override;
    void Save() override;
    void Discard() override;

    static void WritePending();  // the frame's only write

private:
    std::string StorageKey() const;
    std::string FindSave() const;
    void Load();
    void Write();

    static constexpr const char* StorageKeyPrefix = "GameState_";
    IGameStateSerializer& _gameStateSerializer;
    IDeviceIdProvider& _deviceIdProvider;
    std::shared_ptr<GameState> _gameState;
    bool _isWritePending = false;
    double _nextTry = 0;  // s of real time
};

}  // namespace game
