#pragma once
#include <vector>

#include "engine/base/Quaternion.h"
#include "engine/base/Ref.h"
#include "engine/base/Type.h"
#include "engine/base/Vector.h"
#include "engine/scene/Component.h"

namespace game {
using namespace engine;

class CarController;
class Wheel;

/// Drives a car without simulating wheels, engine or tyres: its body is held above the ground and its speed is set
/// directly. Used for every car not driven by the player; the farther away, the less it does.
class CarController_Simplify : public Component {
public:
    float HeightStabilizationForce = 150;   // m/s², for a car at road height
    float HeightOffset = 0.25f;             // m
    float Damping = 5;                      // 1/s
    float RotationStabilizationForce = 10;  // 1/s
    float MaxAngleSteeringWheels = 45;      // degrees
    float LostControlTime = 1;              // s after being hit by a fully simulated car
    float SleepTime = 5;                    // s
    float AccelerationTorqueMultiplier = 2, BrakeTorqueMultiplier = 3;
    float RotateAngleMultiplier = 120;  // degrees per second at full steer
    std::uint32_t LostControlCollisionLayers = 2048;
    std::uint32_t GroundMask = 64;
    std::vector<float> GroundIntervalCheckForLods{0.5f, 1, 2, 4};  // s

    bool InLostControl() const { return _lostControlTimer > 0; }
    /// Whether its driver is slowing down, or holding it at rest.
    bool IsBraking() const { return _brakeLampTimer > 0; }
    bool IsReversing() const;
    void LostControl() { _lostControlTimer = LostControlTime; }
    void UpdatePhysics(float deltaTime);
    void UpdateView(float deltaTime);

protected:
    void OnCreated() override;
    void OnStart() override;
    void OnEnabled() override;
    void OnContactStarted(const Contact& collision) override;
    void OnContactStays(const Contact& collision) override;

private:
    bool CheckSleep();
    void CheckGround();
    void HoldHeight();
    void Level(float deltaTime);
    void GetBackOnWheels(float deltaTime);
    void Accelerate(float deltaTime);
    void ResistWithTyres(float deltaTime);
    float WantedSpeed() const;
    void FeelBrakes(float deltaTime);
    void Turn(float deltaTime);
    void MoveToPose();

    CarController* _car = nullptr;
    std::vector<Ref<Wheel>> _notSteeringWheels, _steeringWheels;
    float _upWheelsHeight = 0, _downWheelsHeight = 0;  // m, in its own space: start of ground probes, resting place
    float _checkGroundDistance = 0;
    float _wheelRotateAngle = 0, _steeringWheelsAngle = 0;
    float _avgReceiversRadius = 0;
    float _maxSpeed = 0, _maxReverceSpeed = 0;  // m/s
    float _torque = 0;                          // 1/s
    float _targetSpeed = 0;                     // m/s, negative when reversing
    float _brakeLampTimer = 0;                  // s
    float _lyingTime = 0;                       // s on its side or roof
    float _lostControlTimer = 0, _lostControlNormalize = 0;
    float _groundHeight = 0;
    Vector3 _groundNormal{0, 1, 0};
    float _lastGroundCheckTime = 0, _lastActiveTime = 0;
    bool _wasSleepingInPreviousUpdate = false;
    bool _isInitialized = false;
    Vector3 _position{0};  // its place after this step
    Quaternion _rotation{1, 0, 0, 0};

    DESCRIBED(CarController_Simplify)
};

}  // namespace game
