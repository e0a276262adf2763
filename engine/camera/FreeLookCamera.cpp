#include "engine/camera/FreeLookCamera.h"

#include <algorithm>
#include <glm/common.hpp>
#include <glm/gtc/quaternion.hpp>

#include "engine/scene/Transform.h"

namespace engine {

DESCRIBE(CameraOrbit, Height, Radius)
DESCRIBE_DERIVED(FreeLookCamera, RigCamera, Horizontal, Vertical, Damping, _orbits)

CameraOrbit FreeLookCamera::OrbitAt(float vertical) const {
    // A smooth curve through the three rings.
    const auto& [top, middle, bottom] = Orbits();
    const float y = std::clamp(vertical, 0.0f, 1.0f) * 2;
    auto mix = [&](float CameraOrbit::*part) {
        const float low = bottom.*part, mid = middle.*part, high = top.*part, slope = (high - low) / 2;
        auto curve = [](float a, float b, float fromA, float toB, float t) {
            const float t2 = t * t, t3 = t2 * t;
            return a * (2 * t3 - 3 * t2 + 1) + fromA * (t3 - 2 * t2 + t) + b * (3 * t2 - 2 * t3) + toB * (t3 - t2);
        };
        return y < 1 ? curve(low, mid, mid - low, slope, y) : curve(mid, high, slope, high - mid, y - 1);
    };
    return {mix(&CameraOrbit::Height), mix(&CameraOrbit::Radius)};
}

void FreeLookCamera::Place(RigState& state, float seconds, bool jumps) {
    Horizontal.Step(seconds);
    Vertical.Step(seconds);
    const Quaternion heading = glm::angleAxis(glm::radians(Horizontal.Value), state.ReferenceUp);
    if (!Follow) {
        state.Position = GetTransform().Position();
        state.RawOrientation = GetTransform().Rotation();
        return;
    }
    const Vector3 target = Follow->Position();
    if (jumps) {
        _tracked = target;
    } else {
        const float y = std::clamp(Vertical.Value, 0.0f, 1.0f) * 2;
        const Vector3 damping = y < 1 ? glm::mix(Damping[2], Damping[1], y) : glm::mix(Damping[1], Damping[0], y - 1);
        Vector3 gap = glm::conjugate(heading) * (target - _tracked);
        for (int i = 0; i < 3; ++i) gap[i] *= DampingShare(damping[i], seconds);
        _tracked += heading * gap;
    }
    const CameraOrbit orbit = OrbitAt(Vertical.Value);
    state.Position = _tracked + heading * Vector3{0, orbit.Height, -orbit.Radius};
    Aim(state, seconds, jumps);
}

void FreeLookCamera::Aim(RigState& state, float, bool) {
    const Transform* target = LookAt ? LookAt.Get() : Follow.Get();
    if (target == nullptr) return;
    // Looks at the damped target, or the picture would turn with every step of the person it follows.
    const Vector3 at = Follow && target == Follow.Get() ? _tracked : target->Position();
    const Vector3 ahead = at - state.FinalPosition();
    if (ahead != Vector3{0}) state.RawOrientation = LookRotation(ahead, state.ReferenceUp);
}

}  // namespace engine
