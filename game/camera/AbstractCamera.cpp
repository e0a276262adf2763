#include "game/camera/AbstractCamera.h"

#include <cmath>

#include "engine/base/Geometry.h"
#include "engine/base/Math.h"
#include "engine/camera/CameraShake.h"
#include "engine/camera/RigCamera.h"
#include "engine/camera/TargetGroup.h"
#include "engine/loop/Clock.h"
#include "engine/loop/Waits.h"
#include "engine/scene/SceneObject.h"
#include "game/common/routines/CoroutineRunnerRoot.h"

namespace game {

DESCRIBE(AbstractCamera, _targetGroup, _baseRotation)

namespace {

/// Wraps an angle from ±360° to ±180°.
float FixedAngle(float degrees) {
    if (degrees > 360) degrees = std::fmod(degrees, 360.0f);
    return degrees > 180 ? degrees - 360 : degrees;
}

}  // namespace

Transform* AbstractCamera::GetTransform() const {
    RigCamera* rig = Rig();
    return rig == nullptr ? &Component::GetTransform() : &rig->GetTransform();
}
float AbstractCamera::FOV() const { return Rig() == nullptr ? 0 : Rig()->FieldOfView; }
void AbstractCamera::SetFOV(float fov) {
    if (Rig() != nullptr) Rig()->FieldOfView = fov;
}

void AbstractCamera::Reset() {
    SetAxisRotationsInput(Vector2{0});
    SetAxisRotations(_baseRotation);
}

void AbstractCamera::SetFollowTarget(Transform* target) {
    if (!_targetGroup) {
        _unitTarget = target;
        if (Rig() != nullptr) Rig()->SetFollowTarget(target);
    }
    if (target != nullptr) Component::GetTransform().SetPosition(target->Position());
}

void AbstractCamera::SetTargets(std::span<Transform* const> targets) {
    if (_targetGroup) {
        _targetGroup->Targets.clear();
        for (Transform* target : targets) _targetGroup->Targets.push_back({target, 1, 1});
    } else if (Rig() != nullptr) {
        for (Transform* target : targets) Rig()->SetLookAtTarget(target);
    }
}
void AbstractCamera::ClearTargets() {
    if (_targetGroup) _targetGroup->Targets.clear();
}

bool AbstractCamera::IsActive() const { return Object().IsActiveInHierarchy(); }
void AbstractCamera::SetIsActive(bool isActive) { Object().SetActive(isActive); }

void AbstractCamera::SetEnabledInput(bool enabled) {
    SetAxisRotationsInput(Vector2{0});
    _enableInput = enabled;
}

Vector2 AbstractCamera::Forward() const {
    const Vector3 forward = GetTransform()->Forward();
    return Normalized(OnGround(forward));
}
Vector3 AbstractCamera::Position() const { return GetTransform()->Position(); }

void AbstractCamera::Shake(float scale) {
    auto* shake = Rig() == nullptr ? nullptr : Rig()->Object().Get<CameraShake>();
    if (shake != nullptr) shake->Shake(scale);
}
void AbstractCamera::Shake(float scale, float duration) {
    auto* shake = Rig() == nullptr ? nullptr : Rig()->Object().Get<CameraShake>();
    if (shake != nullptr) shake->Shake(scale, duration);
}

void AbstractCamera::RotateToAngle(float duration, Vector2 from, Vector2 to) {
    const float way = std::abs(from.x - to.x);
    const bool isDirect = from.x < to.x ? way < 180 : way <= 180;
    if (_rotation == nullptr) _rotation = CoroutineRunnerRoot::Instance().GetContainer();
    _rotation->Start(Rotate(duration, from, to, !isDirect));
}

Routine AbstractCamera::Rotate(float duration, Vector2 from, Vector2 to, bool isWrapped) {
    SetEnabledInput(false);
    if (isWrapped) {
        from.x = FixedAngle(from.x);
        to.x = FixedAngle(to.x);
    }
    // The rotation stops one step short of its end, so the axes keep their values from the frame before.
    for (float elapsed = 0; elapsed < duration; elapsed += Clock::Delta()) {
        Vector2 axes = from + (to - from) * Clamp01(elapsed / duration);
        if (!isWrapped) axes.x = FixedAngle(axes.x);
        SetAxisRotations(axes);
        co_await NextFrame{};
    }
    SetEnabledInput(true);
}

void AbstractCamera::OnDestroyed() {
    if (_rotation != nullptr) std::exchange(_rotation, nullptr)->Recycle();
}

}  // namespace game
