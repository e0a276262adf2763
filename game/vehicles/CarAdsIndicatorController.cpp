#include "game/vehicles/CarAdsIndicatorController.h"

#include "engine/loop/Waits.h"
#include "game/vehicles/CarVehicleController.h"
#include "game/vehicles/IVehicleAvailableService.h"
#include "game/vehicles/damage/VehicleDestroyableObject.h"
#include "game/vehicles/seats/IVehicleSeatSystem.h"

namespace game {

DESCRIBE(CarAdsIndicatorController, _vehicle, _destroyableObject, _indicatorScale)

void CarAdsIndicatorController::OnStart() {
    _vehicle->OnVehicleRestore().Add({this, &CarAdsIndicatorController::OnVehicleRestore});
    _vehicle->VehicleSeatSystem()->OnDriverSat().Add({this, &CarAdsIndicatorController::OnDriverSat});
    if (IsAvailable()) return;
    _vehicleIndicatorsService->SpawnWorldSpaceIndicator(_vehicle, _indicatorScale);
    StartRoutine(SettleThenFreeze());
}
void CarAdsIndicatorController::OnDestroyed() {
    if (_vehicleIndicatorsService != nullptr) _vehicleIndicatorsService->DestroyWorldSpaceIndicator(_vehicle);
}

bool CarAdsIndicatorController::IsAvailable() const {
    return _vehicle->IsFree() || _vehicleAvailableService->CheckFreeCar(_vehicle);
}

// If someone has got in meanwhile, the car must be able to drive.
Routine CarAdsIndicatorController::SettleThenFreeze() {
    _destroyableObject->SetInteraction(true);
    co_await Seconds{0.1f};
    if (!IsAvailable() && !_vehicle->VehicleSeatSystem()->HasDriver()) _destroyableObject->SetInteraction(false);
    while (!IsAvailable()) co_await Seconds{1};  // the shop may sell the same model
    Open();
}

void CarAdsIndicatorController::OnDriverSat(bool hasDriver) {
    if (hasDriver) Open();
}
void CarAdsIndicatorController::Open() {
    _vehicleIndicatorsService->DestroyWorldSpaceIndicator(_vehicle);
    _destroyableObject->SetInteraction(true);
}
void CarAdsIndicatorController::OnVehicleRestore() {
    _vehicleAvailableService->RemoveAvailableCar(_vehicle);
    if (IsAvailable()) return;
    _vehicleIndicatorsService->SpawnWorldSpaceIndicator(_vehicle, _indicatorScale);
    _destroyableObject->SetInteraction(false);
}

}  // namespace game
