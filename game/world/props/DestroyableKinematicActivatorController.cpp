/*
 * Frees kinematic props just before a car reaches them and fixes them again if the car misses. The
 * trigger collider is switched on and off with the driver's seat; a prop that enters and passes
 * the mass and speed test is listed with a distance limit and loses its kinematic state. Each
 * fixed update drops listed props that are gone, destroyed or past their limit, and disabling the
 * component releases the rest.
 */
#include "game/world/props/DestroyableKinematicActivatorController.h"

#include <algorithm>

#include "engine/base/Geometry.h"
#include "engine/physics/Collider.h"
#include "engine/physics/RigidBody.h"
#include "engine/scene/Layers.h"
#include "engine/scene/SceneObject.h"
#include "game/units/damage/DestroyableProps.h"
#include "game/vehicles/CarVehicleController.h"
#include "game/vehicles/seats/VehicleSeatSystem.h"

namespace game {

DESCRIBE(DestroyableKinematicActivatorController, _collider, _carVehicleController, _driverSeatPlace)

void DestroyableKinematicActivatorController::OnCreated() {
    if (!_collider) _collider = Object().Get<Collider>();
    if (!_carVehicleController) _carVehicleController = Object().GetInParents<CarVehicleController>(true);
    _collider->SetFeltLayers(MaskOf(Layer::Destroyable));
    // The volume stays off until the seat reports a driver.
    _collider->SetEnabled(false);
    if (_driverSeatPlace) {
        _seatChanges = _driverSeatPlace->SetOccupiedState().Subscribe(
            {this, &DestroyableKinematicActivatorController::EnableCollider});
    }
}
void DestroyableKinematicActivatorController::OnDisabled() {
    if (_collider) _collider->SetEnabled(false);
    for (const Woken& woken : _destroyableProps) {
        if (woken.Props) woken.Props->TryEnableKinematic();
    }
    _destroyableProps.clear();
}
void DestroyableKinematicActivatorController::EnableCollider(bool isOccupied) {
    if (_collider) _collider->SetEnabled(isOccupied);
}

float DestroyableKinematicActivatorController::SquaredDistanceTo(const Component& other) const {
    return SquaredLength(other.GetTransform().Position() - GetTransform().Position());
}

bool DestroyableKinematicActivatorController::CanDisableKinematic(float mass) const {
    if (!_carVehicleController) return false;
    const float carMass = _carVehicleController->Rigidbody()->Mass();
    // A car above the heavy limit makes props count as lighter: at 3998 kg it halves their mass,
    // so a 2400 kg prop counts as 1200 kg and needs 50 km/h instead of 100.
    if (carMass > HeavyObjectMass) mass *= HeavyObjectMass / carMass;
    const int speed = _carVehicleController->SpeedKmH().Value();
    return !(mass > HeavyObjectMass && speed < MinimalSpeedForHeavyObject) &&
           !(mass > MediumObjectMass && speed < MinimalSpeedForMediumObject);
}

void DestroyableKinematicActivatorController::OnTriggerEntered(Collider&, Collider& other) {
    const RigidBody* body = other.Body();
    if (other.Object().Layer() != static_cast<int>(Layer::Destroyable) || body == nullptr || !body->IsKinematic())
        return;
    auto* props = other.Object().Get<DestroyableProps>();
    const auto isThis = [props](const Woken& woken) { return woken.Props == props; };
    // A prop that is already listed keeps its first distance limit, even if another of its
    // colliders enters.
    if (props == nullptr || std::any_of(_destroyableProps.begin(), _destroyableProps.end(), isThis) ||
        !CanDisableKinematic(body->Mass())) {
        return;
    }
    // The factor applies to the square: a prop met at 10 m gets a limit of 110, which is about
    // 10.5 m.
    _destroyableProps.push_back({props, 1.1f * SquaredDistanceTo(*props)});
    props->DisableKinematic();
}

void DestroyableKinematicActivatorController::CheckDestroyableProps() {
    // Going backwards keeps the indices still to be visited valid when an entry is erased.
    for (std::size_t i = _destroyableProps.size(); i-- > 0;) {
        const Woken& woken = _destroyableProps[i];
        if (woken.Props) {
            if (!woken.Props->IsDestroyed() && SquaredDistanceTo(*woken.Props) <= woken.Distance) continue;
            woken.Props->TryEnableKinematic();
        }
        _destroyableProps.erase(_destroyableProps.begin() + static_cast<std::ptrdiff_t>(i));
    }
}

}  // namespace game
