#include "game/Vehicles/ParkedCar.h"

#include "engine/scene/SceneObject.h"
#include "game/Features/Traffic/ICarTrafficService.h"
#include "game/Vehicles/CarVehicleController.h"

namespace game {

DESCRIBE(ParkedCar)

void ParkedCar::OnEnabled() {
    if (_carVehicleManager != nullptr) _carVehicleManager->Register(Object().Get<CarVehicleController>());
}
void ParkedCar::OnDisabled() {
    if (_carVehicleManager != nullptr) _carVehicleManager->Unregister(Object().Get<CarVehicleController>());
}

}  // namespace game
