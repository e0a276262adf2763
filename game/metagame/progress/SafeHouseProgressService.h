/*
 * Declares the service for the safe house flag, which lives in the saved game and not in this
 * class.
 */
#pragma once
#include "engine/container/Implements.h"
#include "game/metagame/progress/ISafeHouseProgressService.h"

namespace game {
using namespace engine;

class IGameStateStorage;

class SafeHouseProgressService final : public Implements<ISafeHouseProgressService> {
public:
    // The storage must not be null and must outlive the service.
    explicit SafeHouseProgressService(IGameStateStorage* gameStateStorage) : _gameStateStorage(*gameStateStorage) {}
    bool GetIsInSafeHouse() override;
    void SetIsInSafeHouse(bool value) override;

private:
    IGameStateStorage& _gameStateStorage;
};

}  // namespace game
