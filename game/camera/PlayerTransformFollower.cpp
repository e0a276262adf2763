#include "game/camera/PlayerTransformFollower.h"

#include <algorithm>
#include <cmath>

#include "engine/base/Geometry.h"
#include "engine/base/Math.h"
#include "engine/loop/Clock.h"
#include "engine/physics/Physics.h"
#include "engine/scene/Layers.h"
#include "engine/scene/SceneObject.h"
#include "game/camera/ICameraInputProxy.h"
#include "game/camera/ICameraManager.h"
#include "game/common/Binding.h"
#include "game/common/settings/DevelopmentSettings.h"
#include "game/units/IUnit.h"
#include "game/units/animator/IUnitAnimator.h"
#include "game/units/body/IUnitBody.h"
#include "game/units/minds/EnemyAISettings.h"
#include "game/units/player/IPlayerProvider.h"
#include "game/units/ragdoll/IRagdoll.h"
#include "game/units/state/IUnitState.h"
#include "game/vehicles/IVehicle.h"
#include "game/vehicles/IVehicleWeapon.h"

namespace game {

BINDING(PlayerTransformFollower) { builder.BindInterfacesTo<PlayerTransformFollower>(); }

namespace {

constexpr Vector3 Up{0, 1, 0}, Ahead{0, 0, 1};
constexpr float Steepest = 89;             // degrees up and down; looking straight up, there is no heading
constexpr float RecoilScale = 350;         // degrees
constexpr float FullDriftSpeed = 30;       // m/s
constexpr float ArmedCarStandsBelow = 3;   // m/s
constexpr float MovesBackwards = -0.001f;  // m/s
constexpr float Tiny = 1e-10f;             // squared length that counts as zero

IVehicle* VehicleOf(const IUnit& unit) { return unit.State()->InVehicle() ? unit.State()->CurrentVehicle() : nullptr; }

/// How far below his place the hero's feet are: a limp body has its place at the pelvis, until he gets up. Without
/// this, the camera would look over the head of a hero whirling through the air.
float DepthOfFeet(const IUnit& player) {
    constexpr float Legs = 0.95f, Above = 0.3f;  // m; while he gets up, his place is on the ground
    if (!player.HasAnimator() || player.Animator()->Ragdoll() == nullptr ||
        !player.Animator()->Ragdoll()->IsRagdolled())
        return 0;
    RayHit ground;
    const bool isLow = Physics::Raycast(player.Body()->Position() + Above * Up, -Up, Above + Legs,
                                        MaskOf(Layer::Environment), {&ground, 1}, Triggers::Ignore) > 0;
    return isLow ? std::max(ground.Distance - Above, 0.0f) : Legs;
}

}  // namespace

PlayerTransformFollower::PlayerTransformFollower(IPlayerProvider* playerProvider, ICameraInputProxy* cameraInputProxy,
                                                 ICameraManager* cameraManager)
    : _playerProvider(*playerProvider), _cameraInputProxy(*cameraInputProxy), _cameraManager(*cameraManager) {
    SceneObject* object = SceneObject::Create(PlayerFollowTransformTag);
    object->KeepAcrossScenes();
    _followTransform = &object->GetTransform();
}
PlayerTransformFollower::~PlayerTransformFollower() {
    if (_followTransform) _followTransform->Object().Destroy();
}

void PlayerTransformFollower::Initialize() {
    _subscriptions.Add(_playerProvider.OnSpawnPlayer().Subscribe({this, &PlayerTransformFollower::SpawnPlayer}));
    _subscriptions.Add(_cameraManager.OnCameraActivate().Subscribe({this, &PlayerTransformFollower::OnCameraActivate}));
}
void PlayerTransformFollower::Dispose() { _subscriptions.Clear(); }

void PlayerTransformFollower::SpawnPlayer(IUnit* player) { _followTransform->SetPosition(player->Body()->Position()); }

void PlayerTransformFollower::OnCameraActivate(RigCamera* /*incoming*/, RigCamera* /*outgoing*/) {
    const IUnit* player = _playerProvider.Player();
    if (player != nullptr && !player->State()->InVehicle()) {
        _baseForward = Normalized(Vector3{_baseForward.x, 0, _baseForward.z});
    }
}

void PlayerTransformFollower::SetVerticalConstrainAngles(float min, float max) {
    _minVerticalAngle = min;
    _maxVerticalAngle = max;
}

void PlayerTransformFollower::Reset() {
    const IUnit* player = _playerProvider.Player();
    const Transform* body = player == nullptr ? nullptr : player->Body()->Transform();
    if (body == nullptr) return;
    _followTransform->SetPose(body->Position(), body->Rotation());
    _baseForward = body->Forward();
    _inputContribution = Vector3{0};
}

void PlayerTransformFollower::LookAtPlayerForward() {
    if (const IUnit* player = _playerProvider.Player()) SetCameraForward(player->Body()->Forward());
}
void PlayerTransformFollower::SetCameraForward(Vector3 forward) {
    _baseForward = forward;
    _inputContribution = Vector3{0};
    const IUnit* player = _playerProvider.Player();
    const Transform* body = player == nullptr ? nullptr : player->Body()->Transform();
    if (body == nullptr) return;
    _followTransform->SetPosition(body->Position() + body->Rotation() * _offset);
    _velocity = Vector3{0};
}

void PlayerTransformFollower::LateTick() {
    IUnit* player = _playerProvider.Player();
    if (player == nullptr || !_followTransform) return;
    FollowPosition(*player);
    if (!_isActive) return;
    TurnWithCar(*player);
    const bool isTurnedByHand = SquaredLength(_cameraInputProxy.UserInput()) >= Tiny;
    if (!player->State()->InVehicle()) _inputContribution.y += _clearView.Turn(*player, isTurnedByHand, Clock::Delta());
    TurnWithInput();
}

void PlayerTransformFollower::FollowPosition(const IUnit& player) {
    const IVehicle* vehicle = VehicleOf(player);
    const Transform* followed = vehicle != nullptr ? vehicle->CameraAnchor() : player.Body()->Transform();
    if (followed == nullptr) return;
    const float depth = vehicle != nullptr ? 0 : DepthOfFeet(player);
    const Vector3 wanted = followed->Position() + followed->Rotation() * _offset - Up * depth;
    const bool isAtOnce = vehicle != nullptr || Clock::Delta() <= 0;
    _followTransform->SetPosition(
        isAtOnce ? wanted : SmoothDamp(_followTransform->Position(), wanted, _velocity, SmoothTime, Clock::Delta()));
}

void PlayerTransformFollower::TurnWithCar(IUnit& player) {
    auto* car = dynamic_cast<ICarVehicle*>(VehicleOf(player));
    if (car == nullptr) {
        _timeForResetCarUserInput = 0;
        return;
    }
    const float now = Clock::Time(), seconds = Clock::Delta();
    const IVehicleWeaponSystem* weapons = car->VehicleWeaponSystem();
    const bool hasWeapon = weapons != nullptr && weapons->GetVehicleWeapon(&player) != nullptr;
    const bool isTurnedByHand = SquaredLength(_cameraInputProxy.UserInput()) >= Tiny;
    if (isTurnedByHand || (hasWeapon && car->SpeedSigned() < ArmedCarStandsBelow)) {
        _timeForResetCarUserInput = now + EnemyAISettings::ResetRotationWhenNoInputDuring;
    }

    const bool movesBackwards = !hasWeapon && car->SpeedSigned() < MovesBackwards;
    _movingBackwardsTotalTime = movesBackwards ? _movingBackwardsTotalTime + seconds : 0;
    const bool looksBack = _movingBackwardsTotalTime > EnemyAISettings::RotateCameraWhenMovingBackwardsDelay;
    if (!movesBackwards || looksBack) {
        const Vector3 direction = car->CameraAnchor()->Forward() * (looksBack ? -1.0f : 1.0f);
        const Quaternion wanted = AngleAxis(GetDriftAngle(*car), Up) * LookRotation(direction);
        const float speed =
            looksBack ? EnemyAISettings::LookAtCarBackwardsSpeed : EnemyAISettings::LookAtCarForwardSpeed;
        _baseForward = Slerp(LookRotation(_baseForward), wanted, speed * seconds) * Ahead;
    }
    if (_timeForResetCarUserInput < now) {
        _inputContribution = Slerp(_inputContribution, _inVehicleDefaultContribution,
                                   EnemyAISettings::ResetRotationWhenNoInputSpeed * seconds);
    }
}

void PlayerTransformFollower::TurnWithInput() {
    const Vector2 user = _cameraInputProxy.UserInput(), recoil = _cameraInputProxy.RecoilInput();
    const CameraSensitivity sensitivity = DevelopmentSettings::GetCameraSensitivity();
    _inputContribution += Vector3{user.y * sensitivity.Vertical, user.x * sensitivity.Horizontal, 0};
    _inputContribution = ClampVerticalAxis(_inputContribution, _minVerticalAngle, _maxVerticalAngle);
    if (_inputContribution.y > 180) _inputContribution.y -= 360;
    if (_inputContribution.y < -180) _inputContribution.y += 360;
    _recoilContribution += Vector3{recoil.y, recoil.x, 0} * RecoilScale;
    _recoilContribution = ClampVerticalAxis(_recoilContribution, -Steepest, Steepest);

    Vector3 base = SquaredLength(_baseForward) < Tiny ? Vector3{0} : ToEuler(LookRotation(_baseForward));
    base = ClampVerticalAxis(base, -Steepest, Steepest);
    _baseForward = SquaredLength(base) < Tiny ? Ahead : FromEuler(base) * Ahead;
    const Vector3 look = ClampVerticalAxis(base + _inputContribution + _recoilContribution, -Steepest, Steepest);
    _followTransform->SetRotation(FromEuler(look));
}

float PlayerTransformFollower::GetDriftAngle(const IVehicle& vehicle) {
    if (!vehicle.IsGrounded()) return 0;
    const float angle = vehicle.VelocityAngle();
    float drift = std::min(std::abs(angle), 180.0f);
    if (drift > 90) drift = 180 - drift;
    const float turn = Clamp01(vehicle.Speed() / FullDriftSpeed) * (drift / 90 * AdditionalDriftAngle);
    return angle < 0 ? -turn : turn;
}

Vector3 PlayerTransformFollower::ClampVerticalAxis(Vector3 degrees, float min, float max) {
    return {Clamp(std::remainder(degrees.x, 360.0f), min, max), degrees.y, degrees.z};
}
Vector3 PlayerTransformFollower::ClampHorizontalAxis(Vector3 degrees, float min, float max) {
    return {degrees.x, Clamp(degrees.y, min, max), degrees.z};
}

}  // namespace game
