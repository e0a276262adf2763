/*
 * Adds to the car simulation what a two-wheeler needs: it leans the body, shifts the rider's
 * weight, turns the bike in the air and detects crashes. Each physics step runs the car's part
 * first, then corrects the body's spin towards the lean that suits speed and steering. A crash
 * ends this balancing until ResetVehicle. UpdateView only moves the handlebar and forks to match
 * the wheels.
 */
#include "game/vehicles/simulation/BikeController.h"

#include <cmath>
#include <glm/gtc/quaternion.hpp>
#include <utility>

#include "engine/base/Geometry.h"
#include "engine/base/Math.h"
#include "engine/physics/RigidBody.h"
#include "engine/scene/SceneObject.h"
#include "game/vehicles/simulation/Wheel.h"

namespace game {

DESCRIBE(BikeConfig, SpeedRollAngle, RollAngualrLimit, WheelOffsetInMaxRoll, MaxHeightDiffWheelsForChangeCom,
         MaxPitchAngularInAir, MaxYawAngularInAir, MaxReverseSpeedForCrash, MaxSqrGForceForCrash, TargetReverseSpeed)
DESCRIBE_DERIVED(BikeController, CarController, Bike, Handlebar, FrontFork, RearFork, RearForkParent, FrontComPosition,
                 RearComPosition)

void BikeController::OnCreated() {
    CarController::OnCreated();
    _frontWheel = dynamic_cast<Wheel*>(DriveReceivers.at(0).Get());
    _rearWheel = dynamic_cast<Wheel*>(DriveReceivers.at(1).Get());
    // The rear fork turns in UpdateView, so its wheel has to be measured in a frame that does not
    // turn with it. If none is given, one is put in the fork's place and the fork hung below it.
    if (!RearForkParent) {
        SceneObject* parent = SceneObject::Create(RearFork->Object().Name() + "_Parent", RearFork->Parent());
        parent->GetTransform().SetLocalPosition(RearFork->LocalPosition());
        RearFork->SetParent(&parent->GetTransform());
        RearForkParent = &parent->GetTransform();
    }
    _handlebarAwakeRotation = Handlebar->LocalRotation();
    _frontForkAwakePosition = FrontFork->LocalPosition();
    const Vector3 toWheel = RearFork->ToLocal(_rearWheel->GetTransform().Position());
    const Vector3 angles = ToEuler(LookRotation(-toWheel));
    // The negated pitch offsets the resting angle of the fork when UpdateView multiplies by it.
    _rearForkAwakeLockRotation = FromEuler({-angles.x, angles.y, angles.z});
}

void BikeController::ResetVehicle() {
    CarController::ResetVehicle();
    _inCrash = false;
    SetBlockControl(false);
    // Otherwise the next step would compare against the speed from before the reset and could take
    // the jump for a crash.
    _prevVelocity = Vector3{0};
}

void BikeController::Crash() {
    _inCrash = true;
    _onCrashAction();
    SetBlockControl(true);
    RB().SetCentreOfMass(COM->LocalPosition());
}

void BikeController::UpdatePhysics(bool forceUpdate, float deltaTime) {
    CarController::UpdatePhysics(forceUpdate, deltaTime);
    const Quaternion rotation = RB().Rotation();
    const Vector3 velocity = glm::inverse(rotation) * RB().Velocity();
    // Swapped before the early returns, so the comparison below spans one step even after steps
    // that were skipped.
    const Vector3 previous = std::exchange(_prevVelocity, velocity);
    if (IsSimplify()) return;  // it has no wheels then
    if (_inCrash || _frontWheel->IsDead() || _rearWheel->IsDead()) return;
    // The change of velocity is compared squared: losing 10 m/s within one step counts as 100.
    if (SquaredLength(previous - velocity) > Bike.MaxSqrGForceForCrash ||
        (velocity.z < -Bike.MaxReverseSpeedForCrash && VehicleIsGrounded())) {
        return Crash();
    }

    const Vector3 up = rotation * Vector3{0, 1, 0}, forward = rotation * Vector3{0, 0, 1};
    const float lean = SignedAngle(GroundNormal(up), up, forward);
    const float targetLean = -HorizontalControl() * Bike.SpeedRollAngle.Evaluate(CurrentSpeed());
    float pitch = 0, yaw = 0;  // rad/s added by the rider in the air
    if (const ICarControl* control = CarControl()) {
        // A raised front wheel is enough to turn with the steering, while pitching in the air
        // needs the whole bike off the ground; on the ground the same input shifts the weight.
        if (!_frontWheel->IsGrounded()) yaw = Bike.MaxYawAngularInAir * deltaTime * control->Horizontal();
        if (VehicleIsGrounded()) {
            ShiftWeight(control->Pitch());
        } else {
            pitch = Bike.MaxPitchAngularInAir * deltaTime * control->Pitch();
        }
    }
    if (CurrentGear() == -1) DriveBackwards(deltaTime);

    Vector3 spin = glm::inverse(rotation) * RB().AngularVelocity();
    spin.x += pitch;
    // Roll is replaced, not added to: with a lean of 5 and a target of -20 the curve is read at 25
    // and the result made negative. The spin slows as the curve falls near the target.
    spin.z = std::copysign(Bike.RollAngualrLimit.Evaluate(std::abs(targetLean - lean)), targetLean - lean);
    const float side = -Bike.WheelOffsetInMaxRoll * Clamp(lean / 90, -1.0f, 1.0f);
    for (const Wheel* wheel : {_frontWheel, _rearWheel}) wheel->WheelCollider()->Centre.x = side;
    // Yaw is added after the change to world space, so the bike turns about the vertical even when
    // it leans.
    RB().SetAngularVelocity(rotation * spin + Vector3{0, yaw, 0});
}

/// Leaning has less effect, the lower that wheel already is.
void BikeController::ShiftWeight(float pitch) {
    // Negative when the front is lower. With the front 0.3 m below the rear and a limit of 0.6 m
    // it is -0.5, so leaning forwards moves the centre of mass only half way from the middle.
    const float slope = (_frontWheel->GetTransform().Position().y - _rearWheel->GetTransform().Position().y) /
                        Bike.MaxHeightDiffWheelsForChangeCom;
    const Vector3 middle = COM->LocalPosition();
    if (pitch > 0) {
        RB().SetCentreOfMass(Lerp(FrontComPosition->LocalPosition(), middle, Clamp01(-slope)));
    } else if (pitch < 0) {
        RB().SetCentreOfMass(Lerp(RearComPosition->LocalPosition(), middle, Clamp01(slope)));
    } else {
        RB().SetCentreOfMass(middle);
    }
}

/// The rider pushes it back with his feet.
void BikeController::DriveBackwards(float deltaTime) {
    constexpr float Push = 5;                                                 // m/s²
    _rearWheel->SetMotorTorque(_rearWheel->RPM() == 0 ? -0.001f : 0, false);  // otherwise the wheel would stay locked
    const float wanted = CarControl() == nullptr ? 0 : -CarControl()->BrakeReverse() * Bike.TargetReverseSpeed;
    Vector3 velocity = glm::inverse(RB().Rotation()) * RB().Velocity();
    // Only the speed along the bike changes, so falling and sliding go on as before. At 0.02 s per
    // step it moves by at most 0.1 m/s; without a control it is brought to zero.
    velocity.z = MoveTowards(velocity.z, wanted, Push * deltaTime);
    RB().SetVelocity(RB().Rotation() * velocity);
}

void BikeController::UpdateView(float deltaTime) {
    CarController::UpdateView(deltaTime);
    if (LODLevel() > 1) return;
    constexpr float Follow = 0.5f;  // share of the remaining movement per frame
    // Built from the starting rotation each time, so the steering angle does not add up over
    // frames.
    Handlebar->SetLocalRotation(_handlebarAwakeRotation * AngleAxis(CurrentSteerAngle(), {0, 1, 0}));
    Vector3 position;
    Quaternion rotation;
    if (!_frontWheel->IsDead()) {
        _frontWheel->WheelCollider()->WorldPose(position, rotation);
        const Vector3 sprung = _frontWheel->GetTransform().ToLocal(position) + _frontForkAwakePosition;
        // A gap of 0.1 m shrinks to 0.05 and then 0.025, which smooths the jolts of the
        // suspension.
        FrontFork->SetLocalPosition(Lerp(FrontFork->LocalPosition(), sprung, Follow));
    }
    if (!_rearWheel->IsDead()) {
        _rearWheel->WheelCollider()->WorldPose(position, rotation);
        const Vector3 toWheel = RearForkParent->ToLocal(position);
        // The sideways part is left out, so the fork only swings up and down.
        const Quaternion sprung = _rearForkAwakeLockRotation * LookRotation({0, -toWheel.y, -toWheel.z});
        RearFork->SetLocalRotation(Slerp(RearFork->LocalRotation(), sprung, Follow));
    }
}

}  // namespace game
