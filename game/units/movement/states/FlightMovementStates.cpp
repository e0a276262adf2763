#include "game/units/movement/states/FlightMovementStates.h"

#include <algorithm>

#include "engine/base/Geometry.h"
#include "engine/base/Math.h"
#include "engine/render/Camera.h"
#include "engine/scene/Transform.h"
#include "game/common/input/IInputService.h"
#include "game/units/IUnit.h"
#include "game/units/UnitUtils.h"
#include "game/units/acrobatics/IAcrobatics.h"
#include "game/units/animator/IUnitAnimator.h"
#include "game/units/animator/UnitAnimatorUtility.h"
#include "game/units/settings/IUnitSettings.h"
#include "game/units/state/IUnitState.h"

namespace game {
namespace {

using Names = UnitAnimatorUtility;

Transform* MainCamera() {
    const Camera* camera = Camera::Main();
    return camera == nullptr ? nullptr : &camera->GetTransform();
}
Vector3 ForwardOf(const Ref<Transform>& camera) { return camera ? camera->Forward() : Vector3{0, 0, 1}; }

void TurnToCamera(IUnitBody& body, const Ref<Transform>& camera, float degrees) {
    const Vector3 forward = ForwardOf(camera);
    const Vector3 direction = Normalized(Vector3{forward.x, 0, forward.z});
    if (IsSamePlace(direction, body.Forward())) return;
    Transform& transform = *body.Transform();
    transform.SetRotation(RotateTowards(transform.Rotation(), LookRotation(direction), degrees));
}

bool IsPressed(ButtonState state) { return state == ButtonState::Press || state == ButtonState::Hold; }

}  // namespace

// ---- god mode

GodModeMovementState::GodModeMovementState(IUnit* unit, const KorvexGodModeMovementStateSettings& config,
                                           IInputService* inputs)
    : AbstractKorvexMovementState(unit, config), _inputs(inputs), _cameraTransform(MainCamera()) {}

void GodModeMovementState::Enter() {
    // A hero who is just coming back has no animator yet.
    if (Unit->HasAnimator()) Unit->Animator()->SetAnimatorBool(Names::IsGroundedParameterHash, false);
    UnitUtils::ApplyRootRotation(Unit);
    IInputActionControl& down = *_inputs->GetState(Config.moveDown);
    IInputActionControl& up = *_inputs->GetState(Config.moveUp);
    _buttons.Add(down.OnSetState().Subscribe({this, &GodModeMovementState::OnMoveDownChangeState}));
    _buttons.Add(up.OnSetState().Subscribe({this, &GodModeMovementState::OnMoveUpChangeState}));
    OnMoveDownChangeState(down.State());
    OnMoveUpChangeState(up.State());
    _currentSpeed = Unit->Body()->Velocity();
    if (Unit->Acrobatics() != nullptr) Unit->Acrobatics()->SetIsFlying(true);
}
void GodModeMovementState::Exit() {
    _buttons.Clear();
    if (Unit->Acrobatics() != nullptr) Unit->Acrobatics()->SetIsFlying(false);
    if (Unit->HasAnimator()) Unit->Animator()->SetAnimatorBool(Names::IsGroundedParameterHash, true);
}
void GodModeMovementState::OnMoveUpChangeState(ButtonState state) { isMoveUpPressed = IsPressed(state); }
void GodModeMovementState::OnMoveDownChangeState(ButtonState state) { isMoveDownPressed = IsPressed(state); }

void GodModeMovementState::Move(Vector3, Vector3, float deltaTime) {
    IUnitBody& body = *Unit->Body();
    TurnToCamera(body, _cameraTransform, Config.turnBodySpeed * deltaTime);
    const float buttons = (isMoveUpPressed ? Config.verticalSpeed : 0) - (isMoveDownPressed ? Config.verticalSpeed : 0);
    const Vector3 target =
        ClampLength(InputVector() + Vector3{0, buttons, 0}, std::max(Config.verticalSpeed, Config.horizontalSpeed));
    _currentSpeed = MoveTowards(_currentSpeed, target, Config.acceleration * deltaTime);
    body.SetVelocity(_currentSpeed);
    body.ApplyVelocity(deltaTime);
}

Vector3 GodModeMovementState::InputVector() const {
    const Vector2 stick = Unit->State()->StickDirection();
    if (IsSamePlace(stick, Vector2{0})) return Vector3{0};
    return {stick.x * Config.horizontalSpeed, CameraLift(stick), stick.y * Config.horizontalSpeed};
}
// Looking up or down makes the stick climb or dive, but not when looking almost straight up or down.
float GodModeMovementState::CameraLift(Vector2 stick) const {
    const Vector3 forward = Normalized(ForwardOf(_cameraTransform));
    const float angle = Angle(forward, Vector3{0, forward.y > 0 ? 1.0f : -1.0f, 0});
    if (angle >= Config.ignoreVerticalMovementAngle) return 0;
    const float lift = forward.y * Config.verticalSpeed;
    return Dot(Vector3{stick.x, 0, stick.y}, forward) < 0 ? -lift : lift;
}

// ---- steered fall

FallControllableMovementState::FallControllableMovementState(IUnit* unit,
                                                             const FallControllableMovementStateSettings& settings)
    : AbstractMovementState(unit), _settings(settings), _cameraTransform(MainCamera()) {}

void FallControllableMovementState::Enter() {
    Unit->Body()->SetColliderSize(_settings.colliderConfig);
    UnitUtils::ResetWalkingSurface(Unit);
    _currentSpeed = Unit->Body()->Velocity();
    _velocitySettings = _settings.velocityTransitionSettings;
    _velocitySettings.MaxObservedValue = Unit->Settings()->MaxFallSpeed();
    _inertiaSettings = _settings.inertiaTransitionSettings;
    verticalVelocityTransition = FloatTransition(&_velocitySettings);
    inertiaTransition = FloatTransition(&_inertiaSettings);
    if (Unit->HasAnimator()) {
        Unit->Animator()->SetAnimatorBool(Names::IsGroundedParameterHash, false);
        Unit->Animator()->ToggleTrigger(_settings.startFallParameterTrigger);
    }
    _inertiaDirection = TargetInertia(TargetVelocity());
}
void FallControllableMovementState::Exit() { Unit->Body()->RestoreCollider(); }

Vector3 FallControllableMovementState::TargetVelocity() const {
    if (!Unit->Body()->Gravity()) return Vector3{0};
    const Vector2 stick = Unit->State()->StickDirection() * _settings.horizontalSpeed;
    return {stick.x, -_settings.fallSpeed, stick.y};
}

// The pull of the wind on him, in the body's own axes.
Vector3 FallControllableMovementState::TargetInertia(Vector3 target) const {
    const Vector3 velocity = Unit->Body()->Velocity();
    const Vector3 inertia =
        (IsSamePlace(target, Vector3{0}) ? -velocity : (velocity + target) * 0.5f) / _settings.horizontalSpeed;
    return AngleAxis(SignedAngle(Unit->Body()->Forward(), {0, 0, 1}), {0, 1, 0}) * inertia;
}

void FallControllableMovementState::Move(Vector2, Vector2, float deltaTime) {
    IUnitBody& body = *Unit->Body();
    TurnToCamera(body, _cameraTransform, _settings.turnBodySpeed * deltaTime);
    const Vector3 target = TargetVelocity();
    const float rate = verticalVelocityTransition.GetCurrentAcceleration(deltaTime, Length(body.Velocity()));
    _currentSpeed = MoveTowards(_currentSpeed, target, rate * _settings.acceleration * deltaTime);
    body.SetVelocity(_currentSpeed);
    body.ApplyVelocity(deltaTime);

    const Vector3 inertia = TargetInertia(target);
    const float follow = inertiaTransition.GetCurrentAcceleration(deltaTime, Length(inertia)) * deltaTime;
    _inertiaDirection = MoveTowards(_inertiaDirection, inertia, follow);
    if (!Unit->HasAnimator()) return;
    Unit->Animator()->SetAnimatorFloat(Names::MoveSideHash, _inertiaDirection.x);
    Unit->Animator()->SetAnimatorFloat(Names::MoveForwardHash, _inertiaDirection.z);
}

}  // namespace game
