#include "game/GameServices/Mission/Stages/CarParking.h"

#include "engine/physics/Physics.h"
#include "engine/physics/RigidBody.h"
#include "game/GameServices/Mission/Configurations/MissionPoints.h"
#include "game/Units/CoreUnit/IUnit.h"
#include "game/Units/CoreUnit/State/IUnitState.h"
#include "game/Units/CoreUnit/VehicleDetector/UnitVehicleUtility.h"
#include "game/Vehicles/IVehicle.h"

namespace game {

void CarParking::ExitAndPark(IUnit* player, const IMissionPointProvider& points, const MissionPointId& place) {
    if (!player->State()->InVehicle()) return;
    const MissionPointConfig& point = points.Get(place);
    RigidBody* body = player->State()->CurrentVehicle()->Rigidbody();
    UnitVehicleUtility::TryLeaveVehicle(player);
    body->SetVelocity(Vector3{0});
    body->SetAngularVelocity(Vector3{0});
    body->SetKinematic(true);
    body->SetPosition(point.Position());
    body->SetRotation(point.Rotation());
    Physics::SyncTransforms();
    body->SetKinematic(false);
}

}  // namespace game
