#pragma once
#include "engine/base/Ref.h"
#include "engine/base/Type.h"
#include "engine/base/Vector.h"
#include "engine/scene/Component.h"

namespace engine {
class RigidBody;
}

namespace game {
using namespace engine;

class VehicleController;

/// Presses the vehicle above it to the ground, harder at higher speed.
class AerodynamicForce : public Component {
public:
    float MaxForvardForce = 0, MaxUpForce = -1000;  // N, in its own axes
    float MaxSpeed = 100;                           // m/s at which the force is at its maximum

protected:
    void OnStart() override;
    void OnFixedUpdate() override;

private:
    Ref<VehicleController> _vehicle;
    DESCRIBED(AerodynamicForce)
};

/// Sets the centre of mass of a body with no other code to do it.
class SetCOMRB : public Component {
public:
    Vector3 ComPos{0};

protected:
    void OnStart() override;
    DESCRIBED(SetCOMRB)
};

/// Moves its body back and forth.
class MoveRB : public Component {
public:
    Vector3 StartPosition{0}, EndPosition{0};  // in its parent's space
    float Speed = 10;                          // m/s
    bool UseRBMovePosition = false;            // pushes things out of its way

protected:
    void OnStart() override;
    void OnFixedUpdate() override;

private:
    RigidBody* _rb = nullptr;
    Vector3 _globalStartPosition{0}, _globalEndPosition{0}, _targetPosition{0};
    DESCRIBED(MoveRB)
};

}  // namespace game
