#pragma once
#include "engine/base/Quaternion.h"
#include "engine/base/Type.h"
#include "engine/base/Vector.h"
#include "engine/scene/Component.h"

namespace engine {

class Collider;
class RigidBody;

/// A tyre's grip by its slip: rises to the extremum, falls to the asymptote, then stays constant.
struct WheelFriction {
    float ExtremumSlip = 0.4f;  // share of the speed
    float ExtremumValue = 1;    // share of the load
    float AsymptoteSlip = 0.8f;
    float AsymptoteValue = 0.5f;
    float Stiffness = 1;  // factor on both values

    DESCRIBED(WheelFriction)
};
struct WheelHit {
    Vector3 Point{0}, Normal{0};
    Vector3 Forward{0}, Sideways{0};  // of the wheel along the ground
    float Force = 0;                  // N, of the spring
    float ForwardSlip = 0, SidewaysSlip = 0;
    Collider* Other = nullptr;
};

/// A sprung wheel with a tyre, below the car's RigidBody. Its inputs take effect in the next physics step.
class WheelCollider : public Component {
public:
    Vector3 Centre{0};                // of the fully compressed wheel, in the object's space
    float Radius = 0.35f;             // m
    float SuspensionDistance = 0.3f;  // m, from fully compressed down to fully extended
    float Spring = 35000;             // N/m, starting from full extension
    float Damper = 4000;              // N s/m
    float Mass = 20;                  // kg
    WheelFriction ForwardFriction;
    WheelFriction SidewaysFriction{0.2f, 1, 0.5f, 0.75f, 1};

    float MotorTorque = 0;  // N m
    float BrakeTorque = 0;  // N m, 0 or more
    float SteerAngle = 0;   // degrees, to the right

    float Rpm() const;  // below 0: backwards
    void SetRpm(float rpm);
    bool IsGrounded() const { return _hit.Other != nullptr; }
    bool GetHit(WheelHit& hit) const;  // false if in the air; `hit` stays unchanged
    void WorldPose(Vector3& position, Quaternion& rotation) const;
    /// For all wheels of the car: into how many parts a physics step is divided below and above a speed in m/s.
    void SetSubsteps(float speed, int below, int above);
    float SubstepSpeed = 10;
    int SubstepsBelow = 10, SubstepsAbove = 20;

protected:
    void OnEnabled() override;
    void OnDisabled() override;

private:
    friend class PhysicsWorld;
    friend class Axles;

    float _spinSpeed = 0;    // rad/s, forwards
    float _spin = 0;         // rad, its angle so far
    float _compression = 0;  // m, from fully extended
    WheelHit _hit;

    DESCRIBED(WheelCollider)
};

}  // namespace engine
