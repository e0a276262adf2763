#include "engine/camera/SingleCamera.h"

#include <algorithm>
#include <cmath>
#include <glm/gtc/quaternion.hpp>

#include "engine/base/Geometry.h"
#include "engine/camera/TargetGroup.h"
#include "engine/render/Camera.h"
#include "engine/scene/SceneObject.h"

namespace engine {

DESCRIBE(FramingBody, Distance, Screen, Offset, Damping, GroupShare)
DESCRIBE(ThirdPersonBody, Distance, Shoulder, ArmLength, Tilt, Damping, LongestLag)
DESCRIBE(PointOfView, Horizontal, Vertical)
DESCRIBE_DERIVED(SingleCamera, RigCamera, Framing, ThirdPerson, Turned, LooksAtTarget, LookDamping)

namespace {

/// Scenes are composed for 16:9. A narrower picture keeps their width, or whoever stands at the side would be cut off.
float WidthKept(float fieldOfView) {
    constexpr float Composed = 16.0f / 9;
    const float aspect = static_cast<float>(Screen::Width()) / static_cast<float>(Screen::Height());
    if (aspect >= Composed) return fieldOfView;
    return glm::degrees(2 * std::atan(std::tan(glm::radians(fieldOfView) / 2) * Composed / aspect));
}

/// Moves the tracked place to the target, damped separately along the given directions.
void Track(Vector3& tracked, Vector3 target, Quaternion directions, Vector3 damping, float seconds, bool jumps) {
    if (jumps) {
        tracked = target;
        return;
    }
    Vector3 gap = glm::conjugate(directions) * (target - tracked);
    for (int i = 0; i < 3; ++i) gap[i] *= DampingShare(damping[i], seconds);
    tracked += directions * gap;
}

}  // namespace

void SingleCamera::Place(RigState& state, float seconds, bool jumps) {
    state.Position = GetTransform().Position();
    state.RawOrientation = GetTransform().Rotation();
    const bool isBehindPlayer = Turned || (ThirdPerson && !LooksAtTarget);
    if (!isBehindPlayer) state.FieldOfView = WidthKept(state.FieldOfView);
    if (Turned) {
        Turned->Horizontal.Step(seconds);
        Turned->Vertical.Step(seconds);
        state.RawOrientation = FromEuler({Turned->Vertical.Value, Turned->Horizontal.Value, 0});
    }
    if (!Follow) return;

    if (ThirdPerson) {
        const ThirdPersonBody& body = *ThirdPerson;
        Quaternion look = Turned ? state.RawOrientation : Follow->Rotation();
        if (body.Tilt != 0) {
            Vector3 degrees = ToEuler(look);
            degrees.x = std::min(std::remainder(degrees.x, 360.0f) + body.Tilt, 89.0f);
            look = FromEuler(degrees);
        }
        Vector3 flat = look * Vector3{0, 0, 1};
        flat -= state.ReferenceUp * glm::dot(flat, state.ReferenceUp);
        const Quaternion heading = LookRotation(flat, state.ReferenceUp);
        Track(_tracked, Follow->Position(), heading, body.Damping, seconds, jumps);
        _tracked = Follow->Position() + ClampLength(_tracked - Follow->Position(), body.LongestLag);
        state.RawOrientation = look;
        state.Position = _tracked + heading * body.Shoulder + look * Vector3{0, body.ArmLength, -body.Distance};
    } else if (Framing) {
        const FramingBody& body = *Framing;
        const float halfHeight = std::tan(glm::radians(state.FieldOfView) / 2);
        const float aspect = static_cast<float>(Screen::Width()) / static_cast<float>(Screen::Height());
        float distance = body.Distance;
        if (auto* group = Follow->Object().Get<TargetGroup>()) {
            const float reach = group->Gather() / std::max(body.GroupShare, 0.01f);
            distance = std::max(distance, reach / (halfHeight * std::min(aspect, 1.0f)));
        }
        const Vector3 target = Follow->Position() + Follow->Rotation() * body.Offset;
        Track(_tracked, target, state.RawOrientation, body.Damping, seconds, jumps);
        const Vector3 seen{(body.Screen.x * 2 - 1) * halfHeight * aspect * distance,
                           (body.Screen.y * 2 - 1) * halfHeight * distance, distance};
        state.Position = _tracked - state.RawOrientation * seen;
    }
}

void SingleCamera::Aim(RigState& state, float seconds, bool jumps) {
    if (!LooksAtTarget || Turned || !LookAt) return;
    if (auto* group = LookAt->Object().Get<TargetGroup>()) group->Gather();
    Track(_lookedAt, LookAt->Position(), {1, 0, 0, 0}, Vector3{LookDamping}, seconds, jumps);
    const Vector3 ahead = _lookedAt - state.FinalPosition();
    if (ahead != Vector3{0}) state.RawOrientation = LookRotation(ahead, state.ReferenceUp);
}

}  // namespace engine
