#include "game/units/shelters/ShelterAreaActivators.h"

#include "engine/loop/Waits.h"
#include "game/units/damage/DestroyableProps.h"
#include "game/units/shelters/IShelterProvider.h"
#include "game/units/shelters/ShelterSetBoxArea.h"
#include "game/vehicles/CarVehicleController.h"
#include "game/vehicles/damage/VehicleDestroyableObject.h"

namespace game {

DESCRIBE(AlwaysActiveShelterActivator)
DESCRIBE(DestroyablePropsShelterActivator, DestroyableProps)
DESCRIBE(CarShelterActivator, minimalHealthToActivate, ShelterArea, CarVehicle, VehicleDestroyableObject)

bool DestroyablePropsShelterActivator::IsActive() const { return !DestroyableProps->IsDestroyed(); }

void DestroyablePropsShelterActivator::OnCreated() {
    _changes = DestroyableProps->OnChangeDestroyedState().Subscribe(
        {this, &DestroyablePropsShelterActivator::OnChangeDestroyedState});
}

Routine CarShelterActivator::CheckCar() {
    while (true) {
        SetIsActive(CanActivateShelter());
        co_await Seconds{CheckSpeedDelay};
    }
}

bool CarShelterActivator::CanActivateShelter() const {
    return !VehicleDestroyableObject->IsDestroyed() &&
           VehicleDestroyableObject->CurrentHealthNormalized() >= minimalHealthToActivate &&
           CarVehicle->SpeedKmH().Value() == 0 && CarVehicle->IsCorrectRotation();
}

void CarShelterActivator::SetIsActive(bool isActive) {
    if (isActive == _isActive) return;
    _isActive = isActive;
    if (!_shelterProvider) {
        // A car outside a game: nobody hides there.
    } else if (isActive) {
        _shelterProvider->RegisterDynamicShelter(ShelterArea);
    } else {
        _shelterProvider->UnregisterDynamicShelter(ShelterArea);
    }
    OnSetActiveState()(isActive);
}

}  // namespace game
