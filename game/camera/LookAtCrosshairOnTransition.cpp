#include "game/camera/LookAtCrosshairOnTransition.h"

#include <glm/gtc/quaternion.hpp>
#include <limits>

#include "engine/camera/SingleCamera.h"
#include "engine/physics/Physics.h"

namespace game {

DESCRIBE(LookAtCrosshairOnTransition, applyAfter, layerMask)

namespace {

Quaternion LookFrom(const RigState& state, Vector3 point) {
    return LookRotation(point - state.FinalPosition(), state.ReferenceUp);
}
/// The crosshair's direction, seen from the camera's target.
Vector3 Ahead(const RigCamera& camera) {
    const auto* single = dynamic_cast<const SingleCamera*>(&camera);
    const float tilt = single != nullptr && single->ThirdPerson ? single->ThirdPerson->Tilt : 0;
    return camera.FollowTarget()->Rotation() * FromEuler({tilt, 0, 0}) * Vector3{0, 0, 1};
}
/// How much further the incoming camera has to turn to see the same point; it never rolls.
Quaternion CrosshairCorrection(const RigState& from, const RigCamera& incoming, std::uint32_t mask) {
    RayHit hit;
    const float endless = std::numeric_limits<float>::max();
    const Vector3 start = incoming.FollowTarget()->Position();
    if (Physics::Raycast(start, Ahead(incoming), endless, mask, {&hit, 1}) == 0) return {1, 0, 0, 0};
    const RigState& to = incoming.State();
    Vector3 angles = ToEuler(glm::inverse(LookFrom(from, hit.Point)) * LookFrom(to, hit.Point));
    angles.z = 0;
    return FromEuler(angles);
}

}  // namespace

bool LookAtCrosshairOnTransition::OnTransitionFrom(RigCamera* outgoing, Vector3 up, float seconds) {
    const RigCamera& own = *Camera();
    if (outgoing != nullptr && own.FollowTarget() != nullptr) {
        _angle = CrosshairCorrection(outgoing->State(), own, layerMask);
    }
    return RigExtension::OnTransitionFrom(outgoing, up, seconds);
}
void LookAtCrosshairOnTransition::OnStage(RigCamera&, RigStage stage, RigState& state, float) {
    if (stage == applyAfter) state.RawOrientation = state.RawOrientation * _angle;
}

}  // namespace game
