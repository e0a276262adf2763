#include "game/Vehicles/ParkedCar.h"

#include "engine/scene/SceneObject.h"
#include "game/Features/Traffic/ICarTrafficService.h"
#include "game/Mervax/GamePlay/CarInAirControlModule.h"
#include "game/Mervax/GamePlay/VehicleController.h"
#include "game/Mervax/GamePlay/VehicleDamageController.h"
#include "game/Vehicles/CarVehicleController.h"
#include "game/Velmora/Common/Metagame/Configuration/IGameFeaturesConfiguration.h"

namespace game {

DESCRIBE(ParkedCar)

void ParkedCar::OnEnabled() {
    if (_carVehicleManager != nullptr) _carVehicleManager->Register(Object().Get<CarVehicleController>());
}
void ParkedCar::OnDisabled() {
    if (_carVehicleManager != nullptr) _carVehicleManager->Unregister(Object().Get<CarVehicleController>());
}

void ParkedCar::OnStart() {
    if (_gameFeaturesConfiguration == nullptr) return;
    if (auto* damage = Object().Get<VehicleDamageController>()) {
        damage->EnableDeformation(_gameFeaturesConfiguration->EnableVehicleDeformation());
    }
    if (auto* modules = Object().GetInChildren<VehicleModuleSystem>(true)) {
        modules->SetActiveModule<CarInAirControlModule>(_gameFeaturesConfiguration->EnableVehicleAirControl());
    }
}

}  // namespace game
