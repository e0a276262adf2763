/*
 * Helps a driver hold a drift by rotating the car's velocity about its up axis, which changes the
 * direction of movement but not the speed.
 */
#include "game/vehicles/simulation/DriftHelperModule.h"

#include <cmath>

#include "engine/base/Geometry.h"
#include "engine/base/Math.h"
#include "engine/physics/RigidBody.h"
#include "game/vehicles/simulation/VehicleController.h"

namespace game {

DESCRIBE_DERIVED(DriftHelperModule, VehicleModule, MinMaxSpeed, MinMaxVelocityAngle, VelocityChangeSpeed)

void DriftHelperModule::UpdatePhysics(float deltaTime) {
    const float speed = Vehicle->CurrentSpeed(), angle = std::abs(Vehicle->VelocityAngle());
    const float steering = Vehicle->CarControl() == nullptr ? 0 : Vehicle->CarControl()->Horizontal();
    if (speed < MinMaxSpeed.x || angle < MinMaxVelocityAngle.x || steering == 0) return;
    // Both shares multiply: with the defaults, 17.5 m/s and 52.5 degrees give 0.5 * 0.5 = 0.25, so
    // full steer turns the movement by 60 * 0.02 * 0.25 = 0.3 degrees in a 0.02 s step.
    const float weight = InverseLerp(MinMaxSpeed.x, MinMaxSpeed.y, speed) *
                         InverseLerp(MinMaxVelocityAngle.x, MinMaxVelocityAngle.y, angle);
    RigidBody& body = Vehicle->RB();
    const Vector3 up = body.Rotation() * Vector3{0, 1, 0};
    body.SetVelocity(AngleAxis(VelocityChangeSpeed * deltaTime * weight * steering, up) * body.Velocity());
}

}  // namespace game
