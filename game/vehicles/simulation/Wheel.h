#pragma once
#include <vector>

#include "engine/loop/Task.h"
#include "game/vehicles/simulation/VehicleDriveReceiver.h"

namespace game {

/// Beside its WheelCollider, with what is seen of it below.
class Wheel : public GroundlessDriveReceiver {
public:
    float RollFrictionBrakeTorque = 200;  // N m
    bool HandBrakeWheel = false;          // locked by the hand brake
    Ref<Transform> WheelHub;              // moves and steers as the wheel does, but does not turn; may be absent
    float MaxVisualDamageAngle = 5;       // degrees by which it is bent at most
    float ABS = 0;                        // 0 to 1: how soon it lets go rather than lock
    float AntiRollBar = 0;                // m/s² per share of suspension between it and its partner, a third
    Ref<Wheel> AntiRollWheel;             // its partner on the axle; may be absent
    float MaxSuspensionWheelAngle = 0;    // degrees by which it tilts over its way up and down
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
    virtual bool CarriesView() const { return true; }  // false: something else of the vehicle does

private:
    void MountView();
    Task<> ConfigureAsync();
    void OnVehicleReset();
    void FeelGround(float deltaTime);
    float SuspensionPosition() const;
    float TiltAngle() const;
    void SetLoose(bool isLoose);

    engine::WheelCollider* _wheelCollider = nullptr;
    std::vector<std::pair<Ref<Transform>, Quaternion>> _viewChilds;  // and how they stood at first
    Ref<Transform> _initialParent;                                   // of what is seen
    Vector3 _localPosition{0};                                       // of the wheel, in its own space
    WheelHit _hit;
    float _currentBrakeTorque = 0;  // that the brake closes to
    bool _enabledUpdate = false;    // its suspension has found itself

    DESCRIBED(Wheel)
};

}  // namespace game
