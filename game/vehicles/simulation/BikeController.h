#pragma once
#include "engine/base/AnimationCurve.h"
#include "game/vehicles/simulation/CarController.h"

namespace game {

class Wheel;

struct BikeConfig {
    AnimationCurve SpeedRollAngle;              // degrees of lean at full steer, over its speed in m/s
    AnimationCurve RollAngualrLimit;            // rad/s at which it leans over, over the missing degrees
    float WheelOffsetInMaxRoll = 0.1f;          // m that the contact points of the tyres move sideways when lying flat
    float MaxHeightDiffWheelsForChangeCom = 1;  // m between the wheels' heights at which leaning has no effect
    float MaxPitchAngularInAir = 2;             // rad/s²
    float MaxYawAngularInAir = 2;               // rad/s²
    float MaxReverseSpeedForCrash = 5;          // m/s
    float MaxSqrGForceForCrash = 100;           // of the speed lost in one step
    float TargetReverseSpeed = 3;               // m/s

    DESCRIBED(BikeConfig)
};

/// Leans into bends, reacts to the rider's weight, and throws him off when it hits something.
class BikeController : public CarController {
public:
    BikeConfig Bike;
    Ref<Transform> Handlebar, FrontFork, RearFork;
    Ref<Transform> RearForkParent;                     // if missing, one is created
    Ref<Transform> FrontComPosition, RearComPosition;  // the centre of mass when the rider leans there

    Event<>& OnCrashAction() { return _onCrashAction; }
    bool InCrash() const { return _inCrash; }  // until reset
    Wheel* FrontWheel() const { return _frontWheel; }
    Wheel* RearWheel() const { return _rearWheel; }

    void UpdatePhysics(bool forceUpdate, float deltaTime) override;
    void UpdateView(float deltaTime) override;
    void ResetVehicle() override;

protected:
    void OnCreated() override;

private:
    void Crash();
    void ShiftWeight(float pitch);
    void DriveBackwards(float deltaTime);

    Event<> _onCrashAction;
    Wheel *_frontWheel = nullptr, *_rearWheel = nullptr;
    bool _inCrash = false;
    Quaternion _handlebarAwakeRotation{1, 0, 0, 0}, _rearForkAwakeLockRotation{1, 0, 0, 0};
    Vector3 _frontForkAwakePosition{0};
    Vector3 _prevVelocity{0};  // in its own space

    DESCRIBED(BikeController)
};

}  // namespace game
