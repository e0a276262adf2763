/*
 * Decides when cover made by breakable props and by cars can be used, and reports changes as
 * events. A prop is followed through its destroyed event and a repeated check of its place; prop
 * and activator may appear in either order and find each other through a common list. A car is
 * checked at intervals, and its shelters are registered with the provider while it stands still
 * and is intact enough. Both activators remember the last state, so an unchanged one isn't
 * reported again.
 */
#include "game/units/shelters/ShelterAreaActivators.h"

#include <algorithm>
#include <utility>
#include <vector>

#include "engine/base/Geometry.h"
#include "engine/loop/Waits.h"
#include "engine/scene/Transform.h"
#include "game/units/damage/DestroyableProps.h"
#include "game/units/shelters/IShelterProvider.h"
#include "game/units/shelters/ShelterSetBoxArea.h"
#include "game/vehicles/CarVehicleController.h"
#include "game/vehicles/damage/VehicleDestroyableObject.h"

namespace game {

DESCRIBE(AlwaysActiveShelterActivator)
DESCRIBE(DestroyablePropsShelterActivator, DestroyableProps)
DESCRIBE(CarShelterActivator, minimalHealthToActivate, ShelterArea, CarVehicle, VehicleDestroyableObject)

// ---- props

namespace {

// Bare pointers: OnDestroyed has to take an activator out before it is gone, or OnPlaced would use
// a dead one.
std::vector<DestroyablePropsShelterActivator*> s_ofProps;

}  // namespace

void DestroyablePropsShelterActivator::OnPlaced(game::DestroyableProps* props) {
    constexpr float SamePlace = 0.1f * 0.1f;  // m²
    for (DestroyablePropsShelterActivator* activator : s_ofProps) {
        const Vector3 way = activator->GetTransform().Position() - props->GetTransform().Position();
        // Both sides are squared, which saves the root: 0.08 m apart gives 0.0064, under 0.01, so
        // they belong together.
        if (SquaredLength(way) < SamePlace) activator->Follow(props);
    }
}

void DestroyablePropsShelterActivator::OnCreated() {
    s_ofProps.push_back(this);
    if (DestroyableProps) Follow(DestroyableProps.Get());
}
void DestroyablePropsShelterActivator::OnDestroyed() { std::erase(s_ofProps, this); }

void DestroyablePropsShelterActivator::Follow(game::DestroyableProps* props) {
    DestroyableProps = props;
    _changes =
        props->OnChangeDestroyedState().Subscribe({this, &DestroyablePropsShelterActivator::OnChangeDestroyedState});
    // Comes last, since IsActive reads the prop stored above; it also covers a prop that was
    // destroyed before the subscription.
    Tell();
}

/// If the place's prop hasn't been loaded yet, it counts as being there.
bool DestroyablePropsShelterActivator::IsActive() const {
    constexpr float Pushed = 0.5f * 0.5f;  // m²
    if (!DestroyableProps) return true;
    const Vector3 way = GetTransform().Position() - DestroyableProps->GetTransform().Position();
    // A prop that is whole but has been moved half a metre or more no longer gives cover.
    return !DestroyableProps->IsDestroyed() && SquaredLength(way) < Pushed;
}

Routine DestroyablePropsShelterActivator::CheckPlace() {
    constexpr float Interval = 0.5f;  // s
    while (true) {
        co_await Seconds{Interval};
        Tell();
    }
}
void DestroyablePropsShelterActivator::Tell() {
    const bool isActive = IsActive();
    // The new state is stored before the event goes out, so a listener that leads back here
    // doesn't cause a second report.
    if (std::exchange(_wasActive, isActive) != isActive) OnSetActiveState()(isActive);
}

// ---- cars

Routine CarShelterActivator::CheckCar() {
    while (true) {
        SetIsActive(CanActivateShelter());
        co_await Seconds{CheckSpeedDelay};
    }
}

bool CarShelterActivator::CanActivateShelter() const {
    // Health equal to the minimum is enough, but the speed must be exactly 0.
    return !VehicleDestroyableObject->IsDestroyed() &&
           VehicleDestroyableObject->CurrentHealthNormalized() >= minimalHealthToActivate &&
           CarVehicle->SpeedKmH().Value() == 0 && CarVehicle->IsCorrectRotation();
}

void CarShelterActivator::SetIsActive(bool isActive) {
    // Without this, the repeated check would register the same shelters again at every pass.
    if (isActive == _isActive) return;
    _isActive = isActive;
    if (!_shelterProvider) {
        // Without the game, nobody hides behind cars.
    } else if (isActive) {
        _shelterProvider->RegisterDynamicShelter(ShelterArea);
    } else {
        _shelterProvider->UnregisterDynamicShelter(ShelterArea);
    }
    // Sent after the provider has been told, and also when there is no provider.
    OnSetActiveState()(isActive);
}

}  // namespace game
