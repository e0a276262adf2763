#pragma once
#include "engine/physics/ConfigurableJoint.h"
#include "game/vehicles/simulation/VehicleController.h"

namespace game {

class CarController;
class CarLighting;

/// How far a trailer may turn behind its car, in degrees: about the vertical, lengthways and crossways axes.
struct ConfigurableJointConfig {
    Vector3 Axis{0, 1, 0};
    JointMotion XMotion = JointMotion::Locked, YMotion = JointMotion::Limited, ZMotion = JointMotion::Locked;
    JointMotion AngularXMotion = JointMotion::Limited, AngularYMotion = JointMotion::Limited,
                AngularZMotion = JointMotion::Limited;
    float HighAngularXLimit = 100, LowAngularXLimit = -100;
    float AngularYLimit = 20, AngularZLimit = 13;
    float BrakeForce = 5000000, BreakTorque = 5000000;  // enough to tear it off, N and N m

    DESCRIBED(ConfigurableJointConfig)
};

/// A trailer. It has no engine: a car pulls and brakes it.
class TrailerController : public VehicleController {
public:
    Ref<Transform> TrailerConnectorPosition;
    Ref<Transform> TrailerSupportObject;  // the leg it rests on when detached
    Vector3 ConnectedSupportPosition{0}, DisconnectedSupportPosition{0};
    float ConnectSpeed = 2;  // share of the gap closed per second
    ConfigurableJointConfig JointConfig;
    Ref<game::CarLighting> CarLighting;  // if missing, the one next to it

    CarController* ConnectedToCar() const { return _connectedToCar.Get(); }
    void ConnectVehicle(CarController* car);  // nullptr: detaches it
    void UpdatePhysics(bool forceUpdate, float deltaTime) override;

protected:
    void OnCreated() override;

private:
    void CreateJoint();
    float HitchGap() const;  // m

    Ref<CarController> _connectedToCar;
    Ref<ConfigurableJoint> _joint;
    Vector3 _supportTargetPos{0};
    bool _afterJointCreate = false;  // it is still being pulled up to the car

    DESCRIBED(TrailerController)
};

}  // namespace game
