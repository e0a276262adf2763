/*
 * Couples a trailer to a car with a joint and lets the car's state drive its wheels and lights.
 * ConnectVehicle() creates the joint with a limit as wide as the current gap, and the physics
 * steps then shrink that limit until the trailer is hitched. Detaching only clears the car at
 * first; the next physics step removes the joint. The support leg moves gradually to the place
 * that the last connection or detachment chose.
 */
#include "game/vehicles/simulation/TrailerController.h"

#include "engine/base/Format.h"
#include "engine/base/Geometry.h"
#include "engine/base/Log.h"
#include "engine/base/Math.h"
#include "engine/physics/RigidBody.h"
#include "engine/scene/SceneObject.h"
#include "game/vehicles/looks/CarLighting.h"
#include "game/vehicles/simulation/CarController.h"
#include "game/vehicles/simulation/VehicleDriveReceiver.h"

namespace game {

DESCRIBE(ConfigurableJointConfig, Axis, XMotion, YMotion, ZMotion, AngularXMotion, AngularYMotion, AngularZMotion,
         HighAngularXLimit, LowAngularXLimit, AngularYLimit, AngularZLimit, BrakeForce, BreakTorque)
DESCRIBE_DERIVED(TrailerController, VehicleController, TrailerConnectorPosition, TrailerSupportObject,
                 ConnectedSupportPosition, DisconnectedSupportPosition, ConnectSpeed, JointConfig, CarLighting)

void TrailerController::OnCreated() {
    VehicleController::OnCreated();
    // Only reported: the physics step skips a missing leg, and the trailer still works.
    if (!TrailerSupportObject) Log::Error(Format("[{0}] trailer without TrailerSupportObject", Object().Name()));
    _supportTargetPos = DisconnectedSupportPosition;
    if (!CarLighting) CarLighting = Object().Get<game::CarLighting>();
}

void TrailerController::ConnectVehicle(CarController* car) {
    const auto setLights = [](const CarController& of, game::CarLighting* lighting) {
        if (auto* lights = of.Object().Get<game::CarLighting>()) lights->SetAdditionalLighting(lighting);
    };
    if (_connectedToCar) {
        // The old car must let go of the lights before _connectedToCar is overwritten.
        setLights(*_connectedToCar, nullptr);
        if (CarLighting) CarLighting->SwithOffAllLights();
    }
    // Set before CreateJoint(), which reads the car from here.
    _connectedToCar = car;
    if (car != nullptr) {
        CreateJoint();
        setLights(*car, CarLighting.Get());
    }
    _supportTargetPos = car != nullptr ? ConnectedSupportPosition : DisconnectedSupportPosition;
}

float TrailerController::HitchGap() const {
    // Needs a connected car and both connectors; none of them is checked.
    return Distance(TrailerConnectorPosition->Position(), _connectedToCar->TrailerConnectorPosition->Position());
}

void TrailerController::CreateJoint() {
    // Removes the joint to a previous car when changing directly from one to another.
    if (_joint) _joint->Destroy();
    Transform& transform = GetTransform();
    const Quaternion rotation = transform.Rotation();
    transform.SetRotation(_connectedToCar->GetTransform().Rotation());  // straight behind the car
    auto* joint = Object().Add<ConfigurableJoint>();
    joint->ConnectedBody = &_connectedToCar->RB();
    joint->AutoConfigureConnectedAnchor = false;
    // Both anchors are local positions, relative to the connectors' parents, so the connectors
    // belong directly below the objects of the car and the trailer.
    joint->ConnectedAnchor = _connectedToCar->TrailerConnectorPosition->LocalPosition();
    joint->Anchor = TrailerConnectorPosition->LocalPosition();
    joint->Axis = JointConfig.Axis;
    joint->SecondaryAxis = {0, 0, 1};
    joint->XMotion = JointConfig.XMotion;
    joint->YMotion = JointConfig.YMotion;
    joint->ZMotion = JointConfig.ZMotion;
    joint->AngularXMotion = JointConfig.AngularXMotion;
    joint->AngularYMotion = JointConfig.AngularYMotion;
    joint->AngularZMotion = JointConfig.AngularZMotion;
    joint->HighAngularXLimit.Limit = JointConfig.HighAngularXLimit;
    joint->LowAngularXLimit.Limit = JointConfig.LowAngularXLimit;
    joint->AngularYLimit.Limit = JointConfig.AngularYLimit;
    joint->AngularZLimit.Limit = JointConfig.AngularZLimit;
    joint->LinearLimitSpring = {10000000, 1000000};
    joint->BreakForce = JointConfig.BrakeForce;
    joint->BreakTorque = JointConfig.BreakTorque;
    joint->Begin();
    // Put back only after Begin(), so the joint begins with the trailer aligned to its car.
    transform.SetRotation(rotation);
    // Measured with the real rotation, because turning the trailer moves its connector.
    joint->LinearLimit.Limit = HitchGap();
    _joint = joint;
    _afterJointCreate = true;
}

void TrailerController::UpdatePhysics(bool forceUpdate, float deltaTime) {
    VehicleController::UpdatePhysics(forceUpdate, deltaTime);
    if (TrailerSupportObject && !IsSamePlace(TrailerSupportObject->LocalPosition(), _supportTargetPos)) {
        // The leg travels at one unit per second, so 0.5 m takes half a second.
        TrailerSupportObject->SetLocalPosition(
            MoveTowards(TrailerSupportObject->LocalPosition(), _supportTargetPos, deltaTime));
    }
    // Here a detached trailer really comes loose. From here on, a joint implies a car, which
    // HitchGap() below relies on.
    if (_joint && !_connectedToCar) {
        _joint->Destroy();
        _joint = nullptr;
        _afterJointCreate = false;
    }
    if (_afterJointCreate && _joint) {
        constexpr float Near = 0.05f;  // m
        // Stopped in every step until the gap is below 5 cm, so that the pull of the joint can't
        // build up momentum.
        RB().SetVelocity(Vector3{0});
        RB().SetAngularVelocity(Vector3{0});
        if (HitchGap() < Near) _afterJointCreate = false;
    }

    constexpr float Rolling = 0.0000001f;  // N m: with none at all, a wheel would lock
    // Without a car, the trailer stands with its brakes fully on.
    float brake = _connectedToCar ? _connectedToCar->CurrentBrake() : 1;
    float motor = _connectedToCar && _connectedToCar->CurrentGear() != 0 ? Rolling : 0;
    if (_joint && _joint->LinearLimit.Limit > 0) {
        // With a limit of 1 m, a speed of 2 and a step of 0.02 s, 0.96 m remain. Since this only
        // ever takes a share, the last centimetre is dropped at once to reach 0.
        const float gap = Lerp(_joint->LinearLimit.Limit, 0, deltaTime * ConnectSpeed);
        _joint->LinearLimit.Limit = gap < 0.01f ? 0 : gap;
        // While being pulled up, the wheels must roll, whatever the car's brake and gear.
        brake = 0;
        motor = Rolling;
    }
    for (const Ref<VehicleDriveReceiver>& receiver : DriveReceivers) {
        if (!receiver) continue;
        // Forced, so that receivers which aren't driven take the torque too. The base class has
        // already stepped them, so their own UpdatePhysics() sees it in the next step.
        receiver->SetMotorTorque(motor, true);
        receiver->SetBrakeTorque(brake, 0);
    }
}

}  // namespace game
