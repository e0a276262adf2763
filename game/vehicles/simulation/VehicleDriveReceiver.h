#pragma once
#include <memory>

#include "engine/base/Ref.h"
#include "engine/physics/WheelCollider.h"
#include "game/vehicles/damage/DamageableObject.h"
#include "game/vehicles/simulation/GroundDetection.h"

namespace engine {
class RigidBody;
class Transform;
}  // namespace engine

namespace game {

class VehicleController;

/// A wheel or a track. Its vehicle calls it in each step.
class VehicleDriveReceiver : public MoveableDO {
public:
    float SteerPercent = 0;          // its share of the vehicle's steer angle; negative: it turns the other way
    bool DriveReceiver = false;      // driven by the engine
    Ref<VehicleController> Vehicle;  // if missing, the one above it
    Ref<Transform> View;             // its visible part; moved below it at the start

    bool IsSteeringWheel() const;
    engine::RigidBody* RB() const { return _rb.Get(); }  // the vehicle's
    float Radius() const { return _radius; }             // m
    float RPM() const { return _rpm; }                   // negative when reversing
    float CurrentRotateAngle() const { return _currentRotateAngle; }
    bool StopEmitFX() const { return _stopEmitFX; }
    void SetStopEmitFX(bool stop) { _stopEmitFX = stop; }
    Vector3 LocalPositionOnAwake() const { return _localPositionOnAwake; }

    virtual bool CanIncreaseGear() const { return true; }
    virtual bool ForceIsApplied() const { return true; }
    virtual void SetMotorTorque(float motorTorque, bool forceSetTorque) = 0;  // N m; ignored unless driven or forced
    /// Both arguments are shares, of its brake and of the rolling resistance. False: it released, to avoid locking.
    virtual bool SetBrakeTorque(float brakeNormalized, float rollFrictionBrakeNormalized) = 0;
    virtual void SetSteerAngle(float steerAngle) = 0;  // the vehicle's, degrees
    virtual void SetHandBrake(bool handBrake) = 0;
    virtual void UpdatePhysics(bool forceUpdate, float deltaTime) = 0;  // each physics step
    virtual void UpdateView(float deltaTime) = 0;                       // each frame

protected:
    void OnCreated() override;

    float _radius = 0;
    float _rpm = 0;
    float _currentRotateAngle = 0;

private:
    Ref<engine::RigidBody> _rb;
    bool _stopEmitFX = false;
    Vector3 _localPositionOnAwake{0};

    DESCRIBED(VehicleDriveReceiver)
};

/// A wheel or track that senses the ground itself.
class GroundlessDriveReceiver : public VehicleDriveReceiver {
public:
    float MaxBrakeTorque = 0;  // N m

    float SuspensionDistance() const { return _suspensionDistance; }  // m
    float CurrentForwardSlip() const { return _currentForwardSlip; }
    float CurrentSidewaysSlip() const { return _currentSidewaysSlip; }
    float CurrentMaxSlip() const;
    float ForwardSlipNormalized() const { return _forwardSlipNormalized; }  // 1: the slip with the best grip
    float SidewaysSlipNormalized() const { return _sidewaysSlipNormalized; }
    float SlipNormalized() const { return _slipNormalized; }        // the larger one
    float WheelTemperature() const { return _wheelTemperature; }    // 0 to 1: rises while it slips
    float SuspensionPos() const { return _suspensionPos; }          // 0 (extended) to 1 (compressed)
    float SuspensionPosDiff() const { return _suspensionPosDiff; }  // over the last step
    float PrevSuspensionPos() const { return _prevSuspensionPos; }
    bool IsGrounded() const { return _isGrounded; }
    Vector3 HitPoint() const { return _hitPoint; }
    float GroundStiffness() const { return _groundStiffness; }
    const GroundConfig* CurrentGroundConfig() const { return _currentGroundConfig.get(); }
    void SetCurrentGroundConfig(std::shared_ptr<const GroundConfig> config);

    bool CanIncreaseGear() const override { return _forwardSlipNormalized < 0.9f; }
    bool ForceIsApplied() const override { return _isGrounded; }
    void DoDeath() override;
    virtual const WheelHit& GetHit() const = 0;
    virtual bool HasForwardSlip() const = 0;
    virtual bool HasSideSlip() const = 0;

protected:
    void ForgetSlip();

    float _suspensionDistance = 0;
    float _currentForwardSlip = 0, _currentSidewaysSlip = 0;
    float _forwardSlipNormalized = 0, _sidewaysSlipNormalized = 0, _slipNormalized = 0;
    float _wheelTemperature = 0;
    float _suspensionPos = 0, _suspensionPosDiff = 0, _prevSuspensionPos = 0;
    bool _isGrounded = false;
    Vector3 _hitPoint{0};

private:
    float _groundStiffness = 1;
    std::shared_ptr<const GroundConfig> _currentGroundConfig;

    DESCRIBED(GroundlessDriveReceiver)
};

}  // namespace game
