#include "game/camera/ThirdPersonCamera.h"

#include <cmath>

#include "engine/base/Geometry.h"
#include "engine/base/Math.h"
#include "engine/render/Camera.h"
#include "game/camera/ThirdPersonCameraConfig.h"
#include "game/common/CameraUtility.h"

namespace game {

DESCRIBE_DERIVED(ThirdPersonCamera, AbstractCamera, _freeLook, _deadZoneX, _deadZoneY, _frameAngle)

namespace {

/// Degrees from 0 to below 360, from the world's z towards its x.
float Heading(Vector3 direction) {
    const float angle = Angle(direction, Vector3{0, 0, 1});
    return direction.x < 0 ? 360 - angle : angle;
}

}  // namespace

Vector2 ThirdPersonCamera::AxisRotations() const {
    return _freeLook ? Vector2{_freeLook->Horizontal.Value, _freeLook->Vertical.Value} : Vector2{0};
}
void ThirdPersonCamera::SetAxisRotations(Vector2 rotations) {
    if (!_freeLook) return;
    _freeLook->Horizontal.Value = rotations.x;
    _freeLook->Vertical.Value = rotations.y;
}
Vector2 ThirdPersonCamera::AxisRotationsInput() const {
    return _freeLook ? Vector2{_freeLook->Horizontal.Input, _freeLook->Vertical.Input} : Vector2{0};
}
void ThirdPersonCamera::SetAxisRotationsInput(Vector2 input) {
    if (!_enableInput || !_freeLook) return;
    _freeLook->Horizontal.Input = input.x;
    _freeLook->Vertical.Input = input.y;
}

void ThirdPersonCamera::SetConfig(IThirdPersonCameraConfig* config) {
    if (config == nullptr || config->Equals(_config)) return;
    _config = config;
    if (_freeLook) _freeLook->SetOrbits(config->Orbits());
}

Vector3 ThirdPersonCamera::Damping() const { return _freeLook ? _freeLook->Damping[0] : Vector3{0}; }
void ThirdPersonCamera::SetDamping(Vector3 damping) {
    if (_freeLook) _freeLook->Damping.fill(damping);
}

void ThirdPersonCamera::SetLookDirection(Vector2 direction) {
    const Vector2 axes = AxisRotations();
    RotateToAngle(0.2f, axes, {Heading({direction.x, 0, direction.y}), axes.y});
}

bool ThirdPersonCamera::IsOnScreen(const Transform& target) const {
    Camera* main = CameraUtility::Main();
    if (main == nullptr) return false;
    const Vector3 place = main->WorldToScreen(target.Position());
    const Vector2 screen{static_cast<float>(Screen::Width()), static_cast<float>(Screen::Height())};
    const Vector2 zone = screen * Vector2{_deadZoneX, _deadZoneY};
    const Vector2 low = (screen - zone) / 2.0f, high = low + zone;
    return place.z > 0 && place.x >= low.x && place.y >= low.y && place.x < high.x && place.y < high.y;
}

void ThirdPersonCamera::MoveTargetToFrame(Transform* target, Vector3 directionToTarget, float duration) {
    if (target == nullptr || IsOnScreen(*target)) return;
    Vector3 ahead = Component::GetTransform().Forward();
    ahead.y = 0;
    const float wanted = Heading(directionToTarget), seen = Heading(Normalized(ahead));
    if (std::abs(seen - wanted) <= _frameAngle) return;
    const Vector2 axes = AxisRotations();
    const float from = axes.x < 0 ? axes.x + 360 : axes.x;
    const float turned = from - seen + Clamp(seen, wanted - _frameAngle, wanted + _frameAngle);
    RotateToAngle(duration, {from, axes.y}, {turned, axes.y});
}

}  // namespace game
