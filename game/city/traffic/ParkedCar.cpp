#include "game/city/traffic/ParkedCar.h"

#include "engine/base/Geometry.h"
#include "engine/scene/SceneObject.h"
#include "game/city/traffic/CarUtility.h"
#include "game/city/traffic/ICarTrafficService.h"
#include "game/metagame/configuration/IGameFeaturesConfiguration.h"
#include "game/vehicles/CarVehicleController.h"
#include "game/vehicles/damage/VehicleDamageController.h"
#include "game/vehicles/simulation/CarInAirControlModule.h"
#include "game/vehicles/simulation/VehicleController.h"

namespace game {

DESCRIBE(ParkedCar)

void ParkedCar::OnEnabled() {
    if (_carVehicleManager != nullptr) _carVehicleManager->Register(Object().Get<CarVehicleController>());
}
void ParkedCar::OnDisabled() {
    if (_carVehicleManager != nullptr) _carVehicleManager->Unregister(Object().Get<CarVehicleController>());
}

void ParkedCar::OnStart() {
    if (auto* car = Object().Get<CarVehicleController>()) {
        _restored = car->OnVehicleRestore().Subscribe({this, &ParkedCar::FindRoom});
    }
    if (_gameFeaturesConfiguration == nullptr) return;
    if (auto* damage = Object().Get<VehicleDamageController>()) {
        damage->EnableDeformation(_gameFeaturesConfiguration->EnableVehicleDeformation());
    }
    if (auto* modules = Object().GetInChildren<VehicleModuleSystem>(true)) {
        modules->SetActiveModule<CarInAirControlModule>(_gameFeaturesConfiguration->EnableVehicleAirControl());
    }
}

/// A wreck is put back, as good as new, where it first stood. The player may have parked another car there.
void ParkedCar::FindRoom() {
    auto& car = *Object().Get<CarVehicleController>();
    const Vector3 home = GetTransform().Position();
    const Quaternion rotation = GetTransform().Rotation();
    const Vector3 room = CarUtility::FindRoom(car, home, rotation);
    if (!IsSamePlace(room, home)) CarUtility::TeleportTo(car, room, rotation);
}

}  // namespace game
