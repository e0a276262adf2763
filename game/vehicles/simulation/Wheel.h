#pragma once
#include <vector>

#include "engine/loop/Task.h"
#include "game/vehicles/simulation/VehicleDriveReceiver.h"

namespace game {

/// Placed next to its WheelCollider, with its visible part below it.
class Wheel : public GroundlessDriveReceiver {
public:
    float RollFrictionBrakeTorque = 200;  // N m
    bool HandBrakeWheel = false;          // locked by the handbrake
    Ref<Transform> WheelHub;              // moves and steers with the wheel but doesn't turn; may be missing
    float MaxVisualDamageAngle = 5;       // most degrees it can be bent
    float ABS = 0;                        // 0 to 1: how early it releases instead of locking
    float AntiRollBar = 0;                // a third of the m/s² per difference in suspension
    Ref<Wheel> AntiRollWheel;             // its partner on the axle; may be missing
    float MaxSuspensionWheelAngle = 0;    // degrees that it tilts over its suspension travel
    bool DependentSuspension = false;     // a rigid axle

    engine::WheelCollider* WheelCollider() const { return _wheelCollider; }

    void SetDamage(float damage) override;
    void DoDeath() override;
    void RestoreObject() override;
    void SetMotorTorque(float motorTorque, bool forceSetTorque) override;
    bool SetBrakeTorque(float brakeNormalized, float rollFrictionBrakeNormalized) override;
    void SetSteerAngle(float steerAngle) override;
    void SetHandBrake(bool handBrake) override;
    void UpdatePhysics(bool forceUpdate, float deltaTime) override;
    void UpdateView(float deltaTime) override;
    const WheelHit& GetHit() const override { return _hit; }
    bool HasForwardSlip() const override;
    bool HasSideSlip() const override;

protected:
    void OnCreated() override;
    void OnEnabled() override;
    void OnDisabled() override;
    virtual bool CarriesView() const { return true; }  // false: another part of the vehicle does

private:
    void MountView();
    Task<> ConfigureAsync();
    void OnVehicleReset();
    void FeelGround(float deltaTime);
    float SuspensionPosition() const;
    float TiltAngle() const;
    void SetLoose(bool isLoose);

    engine::WheelCollider* _wheelCollider = nullptr;
    std::vector<std::pair<Ref<Transform>, Quaternion>> _viewChilds;  // with their initial rotations
    Ref<Transform> _initialParent;                                   // of its visible part
    Vector3 _localPosition{0};                                       // of the wheel, in its own space
    WheelHit _hit;
    float _currentBrakeTorque = 0;  // its current target
    bool _enabledUpdate = false;    // its suspension has settled

    DESCRIBED(Wheel)
};

}  // namespace game
