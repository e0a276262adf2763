#include "game/city/traffic/CarUtility.h"

#include "engine/physics/Physics.h"
#include "engine/physics/RigidBody.h"
#include "game/city/traffic/CarState.h"
#include "game/vehicles/ICarAI.h"
#include "game/vehicles/IVehicle.h"

namespace game {

void CarUtility::TeleportTo(ICarAI& car, Vector3 position, Quaternion rotation) {
    RigidBody& body = *car.State().CurrentCar->Rigidbody();
    body.SetVelocity(Vector3{0});  // before it is held: a kinematic body keeps what it had
    body.SetAngularVelocity(Vector3{0});
    body.SetKinematic(true);
    body.SetPosition(position);
    body.SetRotation(rotation);
    Physics::SyncTransforms();
    body.SetKinematic(false);
}

}  // namespace game
