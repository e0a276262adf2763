/*
 * Blends a skin's wings between a gliding, an upward and a downward pose, and fades their trails
 * and particles. A direction of flight becomes a state from -1 to 1, which picks the second pose
 * and how far to go towards it; the result lands on the bones of currentPose. Apart from this, a
 * power goes through a curve and scales the colors and emission kept by OnCreated, which has to
 * run before a power is set.
 */
#include "game/units/animator/WingsSuit.h"

#include <algorithm>

#include "engine/base/Geometry.h"
#include "engine/base/Math.h"
#include "engine/effects/ParticleSystem.h"
#include "engine/effects/TrailRenderer.h"
#include "engine/scene/Transform.h"

namespace game {

DESCRIBE(TransformRotationState, Transform, Rotation)
DESCRIBE(WingsPose, poseName, boneRotations)
DESCRIBE(WingsSuit, attackAngle, glidingPose, attackUpPose, attackDownPose, currentPose, curveAlphaProgress,
         leftWingTrails, leftWingParticles, rightWingTrails, rightWingParticles)

// ---- poses

void TransformRotationState::Save() {
    if (Transform) Rotation = Transform->LocalRotation();
}
void TransformRotationState::Lerp(const TransformRotationState& from, const TransformRotationState& to,
                                  float lerp) const {
    if (Transform) Transform->SetLocalRotation(NormalizedLerp(from.Rotation, to.Rotation, Clamp01(lerp)));
}

void WingsPose::Lerp(const WingsPose& from, const WingsPose& to, float lerp) const {
    // Lists of different length are blended only as far as the shortest goes; the bones after that
    // stay as they are.
    const std::size_t count = std::min({boneRotations.size(), from.boneRotations.size(), to.boneRotations.size()});
    for (std::size_t i = 0; i < count; ++i) boneRotations[i].Lerp(from.boneRotations[i], to.boneRotations[i], lerp);
}
void WingsPose::FillRotations() {
    for (TransformRotationState& bone : boneRotations) bone.Save();
}

// ---- the suit

void WingsSuit::OnCreated() {
    // Read before the first power is set, because setting it overwrites them. The left wing's
    // values serve both wings.
    _cachedTrailColors = leftWingTrails.at(0)->ColorOverLength;
    if (_cachedTrailColors.AlphaKeys.empty()) _cachedTrailColors.AlphaKeys = {{1, 0}, {1, 1}};
    _cachedEmission = leftWingParticles.at(0)->EmissionRate;
    SetLeftTrailPower(0);
    SetRightTrailPower(0);
}

float WingsSuit::GetWingsState(Vector3 forward) const {
    if (attackAngle == 0) return 0;
    // Level flight is 90 degrees from up and gives 0. With attackAngle 45, a climb of 30 degrees
    // gives (90 - 60) / 45 = 0.67, and straight up gives 2, cut to 1.
    return Clamp((90 - Angle(forward, Vector3{0, 1, 0})) / attackAngle, -1.0f, 1.0f);
}

void WingsSuit::UpdateState(float state) {
    // State 0 takes attackDownPose with a share of 0, which is just the gliding pose.
    const WingsPose& tilted = state > 0 ? *attackUpPose : *attackDownPose;
    currentPose->Lerp(*glidingPose, tilted, state > 0 ? state : -state);
}

void WingsSuit::SetLeftTrailPower(float power) {
    _leftWing = power;
    UpdateTrailPower(power, leftWingTrails, leftWingParticles);
}
void WingsSuit::SetRightTrailPower(float power) {
    _rightWing = power;
    UpdateTrailPower(power, rightWingTrails, rightWingParticles);
}

void WingsSuit::UpdateTrailPower(float power, const Trails& trails, const Particles& particles) const {
    const float seen = curveAlphaProgress.Evaluate(power);
    // Each call scales a fresh copy of the kept gradient. Scaling the trail's own colors would add
    // up over the calls, and after a 0 they could not come back.
    Gradient colors = _cachedTrailColors;
    for (GradientAlphaKey& key : colors.AlphaKeys) key.Alpha *= seen;
    for (const Ref<TrailRenderer>& trail : trails) {
        if (trail) trail->ColorOverLength = colors;
    }
    for (const Ref<ParticleSystem>& system : particles) {
        if (system) system->EmissionRate = seen * _cachedEmission;
    }
}

}  // namespace game
