/*
 * Keeps the list of cars the player has obtained in the saved game and saves on each addition.
 */
#include "game/metagame/progress/VehiclesProgressService.h"

#include <algorithm>

#include "game/common/Binding.h"
#include "game/metagame/services/IGameStateStorage.h"
#include "game/metagame/state/GameState.h"

namespace game {

BINDING(VehiclesProgressService) { builder.Bind<IVehiclesProgressService, VehiclesProgressService>(); }

void VehiclesProgressService::ObtainCar(VehicleId vehicleId) {
    _gameStateStorage.Get()->VehiclesProgressState.ObtainedCars.push_back(vehicleId);
    _gameStateStorage.Save();
}

// Linear search by id, so the order of the list and repeated entries make no difference to the
// answer.
bool VehiclesProgressService::IsCarObtained(VehicleId vehicleId) {
    const auto& cars = _gameStateStorage.Get()->VehiclesProgressState.ObtainedCars;
    return std::find(cars.begin(), cars.end(), vehicleId) != cars.end();
}

}  // namespace game
