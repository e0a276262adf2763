/*
 * Declares the service for obtained cars, whose list lives in the saved game.
 */
#pragma once
#include "engine/container/Implements.h"
#include "game/metagame/progress/IVehiclesProgressService.h"

namespace game {
using namespace engine;

class IGameStateStorage;

class VehiclesProgressService final : public Implements<IVehiclesProgressService> {
public:
    // The storage must not be null and must outlive the service.
    explicit VehiclesProgressService(IGameStateStorage* gameStateStorage) : _gameStateStorage(*gameStateStorage) {}
    void ObtainCar(VehicleId vehicleId) override;
    bool IsCarObtained(VehicleId vehicleId) override;

private:
    IGameStateStorage& _gameStateStorage;
};

}  // namespace game
