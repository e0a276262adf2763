#include "game/vehicles/testdrive/VehicleCameraController.h"

#include <algorithm>
#include <array>
#include <cmath>

#include "engine/base/Geometry.h"
#include "engine/base/Math.h"
#include "engine/base/Random.h"
#include "engine/loop/Clock.h"
#include "engine/loop/Waits.h"
#include "engine/physics/Collider.h"
#include "engine/physics/Physics.h"
#include "engine/physics/RigidBody.h"
#include "engine/render/Camera.h"
#include "engine/scene/SceneObject.h"
#include "engine/storage/Preferences.h"
#include "game/vehicles/simulation/CarController.h"
#include "game/vehicles/simulation/Settings.h"
#include "game/vehicles/simulation/TrailerController.h"
#include "game/vehicles/testdrive/CarControllerInput.h"

namespace game {

DESCRIBE(CameraPreset, PresetName, IsFirstPerson, CheckObstacles, LookingBackLimitAngle, LookingBackXOffset,
         MinCameraLocalPosition, MaxCameraLocalPosition, MinTargetVehicleSize, MaxTargetVehicleSize, VelocityMultiplier,
         EnableGForceOffset, AccelerationGForceMultiplier, BrakeGForceMultiplier, GForceLerp, EnableRotation,
         OnlyYRotation, MinVerticalAngle, MaxVerticalAngle, SetRotationSpeed, AdditionalRotationMultiplier, StandardFOV,
         BoostFOV, SpeedFOVOffset, ChangeFovSpeed, EnableShake, ShakeCameraRadius, ShakeSpeed, MinSpeedForStartShake,
         MaxSpeedForMaxShake)
DESCRIBE_DERIVED(VehicleCameraController, InitializePlayer, UserControl, CameraPresets, HorizontalRotation,
                 VerticalRotation, CameraParentTransform, MainCamera, ChangeCameraSpeed, DellayAfterMouseMove,
                 ObstacleMask, DistanceToObstacle)

namespace {

constexpr std::string_view IndexKey = "CameraIndex0";
constexpr Vector3 Up{0, 1, 0};

}  // namespace

// ---- presets

void CameraPreset::Init() {
    if (!IsFirstPerson && MinCameraLocalPosition) {
        const Transform& largest = MaxCameraLocalPosition ? *MaxCameraLocalPosition : *MinCameraLocalPosition;
        _minPosition = MinCameraLocalPosition->LocalPosition();
        _minRotation = MinCameraLocalPosition->LocalRotation();
        _maxPosition = largest.LocalPosition();
        _maxRotation = largest.LocalRotation();
    }
    for (const Ref<Transform>& marker : {MinCameraLocalPosition, MaxCameraLocalPosition}) {
        if (marker) marker->Object().Destroy();
    }
}
float CameraPreset::ShareOf(float targetSize) const {
    return InverseLerp(MinTargetVehicleSize, MaxTargetVehicleSize, targetSize);
}
Vector3 CameraPreset::GetLocalPosition(float targetSize) const {
    return IsFirstPerson ? Vector3{0} : Lerp(_minPosition, _maxPosition, ShareOf(targetSize));
}
Quaternion CameraPreset::GetLocalRotation(float targetSize) const {
    return IsFirstPerson ? Quaternion{1, 0, 0, 0} : Slerp(_minRotation, _maxRotation, ShareOf(targetSize));
}

// ---- changing cars

void VehicleCameraController::OnCreated() {
    for (CameraPreset& preset : CameraPresets) preset.Init();
}
void VehicleCameraController::OnStart() {
    InitializePlayer::OnStart();
    if (UserControl) UserControl->OnChangeViewAction().Add({this, &VehicleCameraController::SetNextCamera});
}

void VehicleCameraController::FindCamera() {
    if (!MainCamera) MainCamera = Camera::Main();
    if (MainCamera) return;
    SceneObject* made = SceneObject::Clone(*B::ResourcesSettings().MervaxMainCamera, CameraParentTransform.Get());
    made->SetTag("MainCamera");
    made->GetTransform().SetLocalPose(Vector3{0}, {1, 0, 0, 0});
    MainCamera = made->Get<Camera>();
}

bool VehicleCameraController::Initialize(VehicleController* vehicle) {
    if (!InitializePlayer::Initialize(vehicle) || Car() == nullptr) return false;
    _subscriptions.Add(vehicle->AfterResetVehicleAction().Subscribe({this, &VehicleCameraController::OnVehicleReset}));
    _subscriptions.Add(Car()->OnConnectTrailer().Subscribe({this, &VehicleCameraController::MoveSoftly}));
    ResetRotation();
    GetTransform().SetPose(TargetPoint(), vehicle->Rotation());
    FindCamera();
    _preInitializedFov = MainCamera->FieldOfView;
    const int stored = Preferences::GetInt(IndexKey);  // the list may have been longer then
    const bool isKnown = stored >= 0 && stored < static_cast<int>(CameraPresets.size());
    _activePresetIndex = isKnown ? static_cast<std::size_t>(stored) : 0;
    UpdateActiveCamera(true);
    return true;
}
void VehicleCameraController::Uninitialize() {
    _subscriptions.Clear();
    if (MainCamera) MainCamera->FieldOfView = _preInitializedFov;
    InitializePlayer::Uninitialize();
}
void VehicleCameraController::OnVehicleReset() {
    GetTransform().SetPosition(TargetPoint());
    if (ActivePreset().EnableRotation && _timerAfterMouseMove <= 0) UpdateActiveCamera(true);
}

Vector3 VehicleCameraController::TargetPoint() const {
    const CarController* car = Car();
    if (car == nullptr) return GetTransform().Position();
    if (ActivePreset().IsFirstPerson && car->FirstPersonCameraPos) return car->FirstPersonCameraPos->Position();
    return car->GetTransform().ToWorld(car->Bounds().Centre());
}

float VehicleCameraController::FramedSize() const {
    const Ref<TrailerController>& trailer = Car()->ConnectedTrailer;
    return Car()->Size() + (trailer ? trailer->Size() : 0);
}

void VehicleCameraController::ResetRotation() {
    _targetHorizontalRotation = _limitedHorizontalRotation = _targetVerticalRotation = 0;
    HorizontalRotation->SetLocalPose(Vector3{0}, {1, 0, 0, 0});
    VerticalRotation->SetLocalRotation({1, 0, 0, 0});
}

void VehicleCameraController::UpdateActiveCamera(bool isAtOnce) {
    for (std::size_t i = 0; i < CameraPresets.size(); ++i) {
        if (!ActivePreset().IsFirstPerson || Car()->FirstPersonCameraPos) break;
        _activePresetIndex = (_activePresetIndex + 1) % CameraPresets.size();  // this car has no driver's view
    }
    if (!isAtOnce) return;
    const CameraPreset& preset = ActivePreset();
    if (preset.EnableRotation) ResetRotation();
    _softMove.Stop();
    _localCameraPos = preset.GetLocalPosition(FramedSize());
    _rayDistance = Length(_localCameraPos);
    CameraParentTransform->SetLocalPose(_localCameraPos, preset.GetLocalRotation(FramedSize()));
}

void VehicleCameraController::SetNextCamera() {
    if (Car() == nullptr) return;
    _activePresetIndex = (_activePresetIndex + 1) % CameraPresets.size();
    _limitedHorizontalRotation = 0;
    HorizontalRotation->SetLocalPosition(Vector3{0});
    UpdateActiveCamera(false);
    Preferences::SetInt(IndexKey, static_cast<int>(_activePresetIndex));
    MoveSoftly();
}

void VehicleCameraController::MoveSoftly() {
    _softMove.Stop();
    _softMove = SoftMove();
    _softMove.Start(*this);
}

Routine VehicleCameraController::SoftMove() {
    while (Car() != nullptr) {
        co_await EndOfFrame{};
        const Vector3 target = ActivePreset().GetLocalPosition(FramedSize());
        const Quaternion rotation = ActivePreset().GetLocalRotation(FramedSize());
        const bool isThere = IsSamePlace(_localCameraPos, target) &&
                             glm::dot(CameraParentTransform->LocalRotation(), rotation) > 0.999999f;
        const float share = Clamp01(Clock::Delta() * ChangeCameraSpeed);
        if (!isThere) {
            _localCameraPos = Lerp(_localCameraPos, target, share);
            CameraParentTransform->SetLocalRotation(Slerp(CameraParentTransform->LocalRotation(), rotation, share));
        }
        _rayDistance = Length(_localCameraPos) + DistanceToObstacle;
        if (isThere) co_return;
        PlaceCamera();
    }
}

// ---- each frame

void VehicleCameraController::OnFixedUpdate() {
    if (Car() == nullptr) return;
    const float speed = Car()->CurrentSpeed();
    _carSpeedDelta += (speed - _prevCarSpeed - _carSpeedDelta) * Clamp01(ActivePreset().GForceLerp);
    _prevCarSpeed = speed;
}

void VehicleCameraController::OnLateUpdate() {
    const CarController* car = Car();
    if (car == nullptr) return;
    const CameraPreset& preset = ActivePreset();
    if (preset.EnableRotation) {
        UpdateLook();
    } else {
        _targetHorizontalRotation = _targetVerticalRotation = 0;
    }
    GetTransform().SetRotation(
        Slerp(GetTransform().Rotation(), RootRotation(), preset.SetRotationSpeed * Clock::Delta()));
    TurnPivots();
    const float haste = Clamp01(car->CurrentSpeed() / 100);
    GetTransform().SetPosition(TargetPoint() + car->GetTransform().Forward() * (preset.VelocityMultiplier * haste));
    UpdateFieldOfView();
    if (!_softMove.IsRunning()) PlaceCamera();
    UpdateShake();
}

void VehicleCameraController::UpdateLook() {
    if (UserControl && UserControl->ManualCameraRotation()) {
        const CameraPreset& preset = ActivePreset();
        const Vector2 delta = UserControl->ViewDelta();
        if (_timerAfterMouseMove <= 0) _targetHorizontalRotation = _targetVerticalRotation = 0;
        _targetHorizontalRotation += delta.x;
        _targetVerticalRotation =
            Clamp(_targetVerticalRotation - delta.y, preset.MinVerticalAngle, preset.MaxVerticalAngle);
        _timerAfterMouseMove = DellayAfterMouseMove;
    } else if (_timerAfterMouseMove > 0) {
        if (Car()->CurrentSpeed() > 1) _timerAfterMouseMove -= Clock::Delta();
    } else {
        TurnBySelf();
    }
}
/// Looks back when the car reverses, and into its slides.
void VehicleCameraController::TurnBySelf() {
    const CarController& car = *Car();
    _targetVerticalRotation = 0;
    if (SquaredLength(Flat(car.Velocity())) <= 0.1f || !car.VehicleIsGrounded()) {
        _targetHorizontalRotation = 0;
    } else if (car.CurrentGear() < 0) {
        const bool sitsRight = ActivePreset().IsFirstPerson && car.FirstPersonCameraPos &&
                               car.GetTransform().ToLocal(car.FirstPersonCameraPos->Position()).x > 0;
        _targetHorizontalRotation = sitsRight ? -180.0f : 180.0f;
    } else if (car.CurrentSpeed() > 1) {
        const float angle = car.VelocityAngle();
        _targetHorizontalRotation =
            Lerp(angle * ActivePreset().AdditionalRotationMultiplier, angle, (std::abs(angle) - 90) / 90);
    }
}

Quaternion VehicleCameraController::RootRotation() const {
    const CarController& car = *Car();
    const CameraPreset& preset = ActivePreset();
    const Vector3 forward = car.GetTransform().Forward();
    if (!preset.EnableRotation) return {1, 0, 0, 0};
    if (preset.IsFirstPerson) return car.FirstPersonCameraPos->Rotation();
    if (preset.OnlyYRotation) return LookRotation(Flat(forward));
    if (!car.VehicleIsGrounded() && SquaredLength(Flat(car.Velocity())) > 0.1f && car.CurrentSpeed() > 1) {
        return LookRotation(car.Velocity());
    }
    const Vector3 ground = car.GroundNormal(Up);
    return LookRotation(forward, Lerp(Up, ground, (Angle(Up, ground) - 30) / 60));  // stays level on slopes up to 30°
}

void VehicleCameraController::TurnPivots() {
    const CameraPreset& preset = ActivePreset();
    const float share = Clamp01(Clock::RealDelta() * preset.SetRotationSpeed);
    if (preset.IsFirstPerson) {
        const float limit = preset.LookingBackLimitAngle;
        _limitedHorizontalRotation =
            Lerp(_limitedHorizontalRotation, Clamp(_targetHorizontalRotation, -limit, limit), share);
        HorizontalRotation->SetLocalPose({_limitedHorizontalRotation * preset.LookingBackXOffset / limit, 0, 0},
                                         AngleAxis(_limitedHorizontalRotation, Up));
    } else {
        HorizontalRotation->SetLocalRotation(
            Slerp(HorizontalRotation->LocalRotation(), AngleAxis(_targetHorizontalRotation, Up), share));
    }
    VerticalRotation->SetLocalRotation(
        Slerp(VerticalRotation->LocalRotation(), AngleAxis(_targetVerticalRotation, {1, 0, 0}), share));
}

void VehicleCameraController::UpdateFieldOfView() {
    const CarController& car = *Car();
    const CameraPreset& preset = ActivePreset();
    const float target = Lerp(preset.StandardFOV, preset.BoostFOV, car.InBoost() ? car.CurrentAcceleration() : 0) +
                         Clamp01(car.CurrentSpeed() / 100) * preset.SpeedFOVOffset;
    MainCamera->FieldOfView = Lerp(MainCamera->FieldOfView, target, preset.ChangeFovSpeed * Clock::Delta());
}

void VehicleCameraController::UpdateShake() {
    const CameraPreset& preset = ActivePreset();
    if (!preset.EnableShake) {
        _currentShakeCameraPos = Vector3{0};
        return;
    }
    const float speed = Car()->CurrentSpeed();
    float strength = InverseLerp(preset.MinSpeedForStartShake, preset.MaxSpeedForMaxShake, speed);
    if (speed < preset.MinSpeedForStartShake) {
        _targetShakeCameraPos = Vector3{0};
        strength = 1;
    } else if (IsSamePlace(_currentShakeCameraPos, _targetShakeCameraPos)) {
        const Vector2 radius = preset.ShakeCameraRadius * strength;
        _targetShakeCameraPos = {Random::Range(-radius.x, radius.x), Random::Range(-radius.y, radius.y), 0};
    }
    _currentShakeCameraPos =
        MoveTowards(_currentShakeCameraPos, _targetShakeCameraPos, strength * preset.ShakeSpeed * Clock::Delta());
}

void VehicleCameraController::PlaceCamera() {
    if (AvoidObstacles()) return;
    Vector3 place = _localCameraPos + _currentShakeCameraPos;
    const CameraPreset& preset = ActivePreset();
    if (preset.EnableGForceOffset) {
        place.z -=
            _carSpeedDelta * (_carSpeedDelta > 0 ? preset.AccelerationGForceMultiplier : preset.BrakeGForceMultiplier);
    }
    CameraParentTransform->SetLocalPosition(place);
}

/// Ignores cars and other moving things, as they don't hide anything for long.
bool VehicleCameraController::AvoidObstacles() {
    if (!ActivePreset().CheckObstacles) return false;
    constexpr float Start = 0.2f;  // m
    const Vector3 root = GetTransform().Position();
    const Vector3 way = Normalized(CameraParentTransform->Position() - root);
    std::array<RayHit, 4> hits;
    const int count = Physics::Raycast(root + way * Start, way, _rayDistance - Start, ObstacleMask, hits);
    const auto end = hits.begin() + count;
    const auto wall = std::find_if(hits.begin(), end, [](const RayHit& hit) {
        return hit.Hit != nullptr && !hit.Hit->IsTrigger() && hit.Body == nullptr;
    });
    if (wall == end) return false;
    const bool isClose = Distance(root, wall->Point) <= DistanceToObstacle;
    CameraParentTransform->SetPosition(isClose ? root : wall->Point - way * DistanceToObstacle);
    return true;
}

}  // namespace game
