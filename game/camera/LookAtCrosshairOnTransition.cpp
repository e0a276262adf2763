#include "game/camera/LookAtCrosshairOnTransition.h"

#include <limits>

#include "engine/camera/RigCamera.h"
#include "engine/physics/Physics.h"

namespace game {

DESCRIBE(LookAtCrosshairOnTransition, applyAfter, layerMask)

namespace {

Quaternion LookFrom(const RigState& state, Vector3 point) {
    return LookRotation(point - state.FinalPosition(), state.ReferenceUp);
}
/// How much further the incoming camera has to turn to see the same point; it never tilts.
Quaternion CrosshairCorrection(const RigState& from, const RigState& to, const Transform& target, std::uint32_t mask) {
    RayHit hit;
    const float endless = std::numeric_limits<float>::max();
    if (Physics::Raycast(target.Position(), target.Forward(), endless, mask, {&hit, 1}) == 0) return {1, 0, 0, 0};
    Vector3 angles = ToEuler(glm::inverse(LookFrom(from, hit.Point)) * LookFrom(to, hit.Point));
    angles.z = 0;
    return FromEuler(angles);
}

}  // namespace

bool LookAtCrosshairOnTransition::OnTransitionFrom(RigCamera* outgoing, Vector3 up, float seconds) {
    const RigCamera& own = *Camera();
    if (outgoing != nullptr && own.FollowTarget() != nullptr) {
        _angle = CrosshairCorrection(outgoing->State(), own.State(), *own.FollowTarget(), layerMask);
    }
    return RigExtension::OnTransitionFrom(outgoing, up, seconds);
}
void LookAtCrosshairOnTransition::OnStage(RigCamera&, RigStage stage, RigState& state, float) {
    if (stage == applyAfter) state.RawOrientation = state.RawOrientation * _angle;
}

}  // namespace game
