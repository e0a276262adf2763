#pragma once
#include <string>
#include <vector>

#include "engine/base/Ref.h"
#include "engine/base/Type.h"
#include "engine/physics/RigidBody.h"
#include "engine/physics/WheelCollider.h"
#include "engine/scene/Component.h"

namespace game {
using namespace engine;

/// The simplest car that drives: four wheels, an engine with the same torque at every speed, brakes, a steering wheel.
class YardCar : public Component {
public:
    float Torque = 1100;    // N m on each driven wheel at full throttle
    float Brake = 3500;     // N m on each wheel
    float SteerAngle = 30;  // degrees
    // Front wheels first; the rear ones are driven. Looks are the visible wheels, in the same order.
    std::vector<Ref<WheelCollider>> Wheels;
    std::vector<Ref<Transform>> Looks;

    /// Throttle -1 … 1, brake 0 … 1, steering -1 … 1 to the right. Lasts until the next call.
    void Drive(float throttle, float brake, float steering);
    RigidBody& Body() const;
    float Speed() const;  // m/s, forwards
    int WheelsOnGround() const;

protected:
    void OnStart() override;
    void OnUpdate() override;

private:
    DESCRIBED(YardCar)
};

}  // namespace game
