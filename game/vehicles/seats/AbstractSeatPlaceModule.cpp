#include "game/vehicles/seats/AbstractSeatPlaceModule.h"

#include "engine/base/Geometry.h"
#include "engine/input/InputControls.h"
#include "engine/physics/Collider.h"
#include "engine/render/Camera.h"
#include "engine/scene/SceneObject.h"
#include "game/units/IUnit.h"
#include "game/units/death/IDeathHandler.h"
#include "game/vehicles/seats/VehicleSeatSystem.h"

namespace game {

DESCRIBE(AbstractSeatPlaceModule, _seatPlace, _onlyPlayerCanUse)
DESCRIBE(CameraObstacleController, _collider, _driverSeatPlace)
DESCRIBE(ResetVehicleSystem)

void AbstractSeatPlaceModule::OnCreated() {
    SetEnabled(false);
    if (_seatPlace)
        _seatChanges = _seatPlace->SetOccupiedState().Subscribe({this, &AbstractSeatPlaceModule::OnOccupied});
}

void AbstractSeatPlaceModule::OnOccupied(bool isOccupied) {
    IUnit* passenger = _seatPlace ? _seatPlace->Passenger() : nullptr;
    SetEnabled(isOccupied && (!_onlyPlayerCanUse || (passenger != nullptr && passenger->IsPlayer())));
    _ownerDeath.End();
    _owner = passenger;
    if (isOccupied && _owner)
        _ownerDeath = _owner->DeathHandler()->OnDead().Subscribe({this, &AbstractSeatPlaceModule::OnOwnerDead});
}

void CameraObstacleController::OnCreated() {
    if (!_collider) _collider = Object().Get<Collider>();
    SetObstacle(false);
    if (_driverSeatPlace)
        _seatChanges = _driverSeatPlace->SetOccupiedState().Subscribe({this, &CameraObstacleController::SetObstacle});
}
void CameraObstacleController::SetObstacle(bool isOccupied) {
    if (_collider) _collider->SetEnabled(isOccupied);
}

void ResetVehicleSystem::OnUpdate() {
    if (!InputControls::WentDown("keyboard/r")) return;
    const Vector3 ahead = Camera::Main() == nullptr ? Vector3{0} : Camera::Main()->GetTransform().Forward();
    GetTransform().SetPosition(GetTransform().Position() + Vector3{0, 1, 0});
    GetTransform().SetForward(ProjectOnPlane(ahead, {0, 1, 0}));
}

}  // namespace game
