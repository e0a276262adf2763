#include "game/activities/missions/stages/parts/CarParking.h"

#include "engine/physics/Physics.h"
#include "engine/physics/RigidBody.h"
#include "game/common/MissionPoints.h"
#include "game/units/IUnit.h"
#include "game/units/state/IUnitState.h"
#include "game/vehicles/IVehicle.h"
#include "game/vehicles/boarding/UnitVehicleUtility.h"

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
