#pragma once
#include <vector>

#include "engine/physics/CastBatch.h"
#include "game/vehicles/simulation/VehicleDriveReceiver.h"

namespace engine {
class Renderer;
struct RayHit;
}  // namespace engine

namespace game {

class CarController;

/// A track: senses the ground with several rays, and drags its vehicle along at the speed of its belt.
class TankTrack : public GroundlessDriveReceiver {
public:
    Vector3 ApplyForcePoint{0};                         // where its drive acts, in its own space
    std::vector<Vector3> RayPoints;                     // where it senses the ground, in its own space
    std::vector<Ref<Transform>> Wheels;                 // shown turning
    Ref<Renderer> TrackRenderer;                        // the belt's moving cleats; may be missing
    float ChangeMaterialOffsetRatio = 1;                // cleats per metre
    float TrackWheelRadius = 0.3f;                      // m
    float SteeringRpmDifferent = 47.7f;                 // revolutions per minute for each degree of steering
    float SuspensionStrength = 10;                      // m/s² when fully compressed
    float SuspensionDamping = 10;                       // 1/s
    float ForwardFriction = 10, SidewaysFriction = 10;  // m/s² per m/s of slip
    float DampingRate = 0.05f;                          // share of its speed lost per second
    float RayDistance = 0;                              // m, the travel of its suspension
    std::uint32_t RaycastLayerMask = 0;
    float RollFrictionBrakeTorque = 500;  // N m

    void SetMotorTorque(float motorTorque, bool forceSetTorque) override;
    bool SetBrakeTorque(float brakeNormalized, float rollFrictionBrakeNormalized) override;
    void SetSteerAngle(float steerAngle) override { _steerNormalized = steerAngle; }
    void SetHandBrake(bool) override {}
    void UpdatePhysics(bool forceUpdate, float deltaTime) override;
    void UpdateView(float deltaTime) override;
    const WheelHit& GetHit() const override { return _hit; }
    bool HasForwardSlip() const override;
    bool HasSideSlip() const override;

protected:
    void OnCreated() override;
    void OnDisabled() override;

private:
    void CheckGround();
    void RunBelt(float deltaTime);
    bool PushUp(Vector3 origin, const RayHit& hit) const;
    void UpdateSpeed(float deltaTime);
    void Drive();

    CarController* _carController = nullptr;  // nullptr: its vehicle isn't a car
    WheelHit _hit;
    float _steerNormalized = 0;
    float _currentMotorTorque = 0, _currentBrakeTorque = 0, _currentRollBrakeTorque = 0;
    float _rpmWithSteering = 0;
    float _targetSpeed = 0;  // m/s, of the belt
    float _spin = 0;         // m/s of it without grip, or a tank held up by a house would climb it
    float _beltOffset = 0;   // share of the distance between two cleats
    Vector3 _beltStart{0};   // initial place of the cleats, relative to their parent
    CastBatch _rays;

    DESCRIBED(TankTrack)
};

}  // namespace game
