/*
 * Turns driving inputs into wheel torques and angles, and copies the simulated wheel poses to the
 * visible wheels in each update. The car starts with full brakes, which hold until someone calls
 * Drive.
 */
#include "game/yard/YardCar.h"

#include <algorithm>
#include <glm/geometric.hpp>

#include "engine/scene/SceneObject.h"

namespace game {

DESCRIBE(YardCar, Torque, Brake, SteerAngle, Wheels, Looks)

void YardCar::OnStart() { Drive(0, 1, 0); }

void YardCar::Drive(float throttle, float brake, float steering) {
    for (std::size_t i = 0; i < Wheels.size(); ++i) {
        if (!Wheels[i]) continue;
        // Relies on the order of Wheels: the first two steer, the others drive. Throttle 0.5 with
        // Torque 1100 gives 550 on each rear wheel.
        const bool isFront = i < 2;
        Wheels[i]->MotorTorque = isFront ? 0 : throttle * Torque;
        Wheels[i]->BrakeTorque = brake * Brake;
        Wheels[i]->SteerAngle = isFront ? steering * SteerAngle : 0;
    }
}

RigidBody& YardCar::Body() const { return *Object().Get<RigidBody>(); }
// Negative when rolling backwards; sideways sliding does not count.
float YardCar::Speed() const { return glm::dot(Body().Velocity(), GetTransform().Forward()); }
int YardCar::WheelsOnGround() const {
    return static_cast<int>(std::count_if(
        Wheels.begin(), Wheels.end(), [](const Ref<WheelCollider>& wheel) { return wheel && wheel->IsGrounded(); }));
}

void YardCar::OnUpdate() {
    for (std::size_t i = 0; i < std::min(Wheels.size(), Looks.size()); ++i) {
        if (!Wheels[i] || !Looks[i]) continue;
        Vector3 position{0};
        Quaternion rotation{1, 0, 0, 0};
        Wheels[i]->WorldPose(position, rotation);
        Looks[i]->SetPose(position, rotation);
    }
}

}  // namespace game
