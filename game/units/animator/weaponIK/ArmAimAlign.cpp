/*
 * Measures how far the muzzle points away from a target and turns the upper arm and the hand to
 * make up for it; the forearm is only carried along. The measuring is done on a chain of helper
 * objects, and each turn goes to the real bone and its helper alike. UpdateDefaultAlignment or
 * RestoreToLastAlignment has to reset the helpers before the next AlignToArmToPosition, or the
 * last turn is still in them. These three calls do nothing without an aim reference.
 */
#include "game/units/animator/weaponIK/ArmAimAlign.h"

#include <cmath>

#include "engine/base/Geometry.h"
#include "engine/base/Math.h"
#include "engine/loop/Clock.h"
#include "engine/scene/SceneObject.h"

namespace game {

namespace {

// The identity rotation, w first.
constexpr Quaternion None{1, 0, 0, 0};

}  // namespace

ArmAimAlign::ArmAimAlign(Transform* upperArm, Transform* foreArm, Transform* hand) {
    static constexpr const char* Names[] = {"UpperArmHelper", "ForeArmHelper", "HandHelper", "AimReferenceHelper"};
    Transform* const parts[] = {upperArm, foreArm, hand, nullptr};
    // The chain starts under the real arm's parent, so the body moves both alike. This needs an
    // upperArm that isn't nullptr.
    Transform* above = upperArm->Parent();
    for (std::size_t i = 0; i < _shadows.size(); ++i) {
        SceneObject* helper = SceneObject::Create(Names[i], above);
        helper->SetTag("Ignore Ragdoll");
        above = &helper->GetTransform();
        _shadows[i].Helper = above;
        _shadows[i].Of = parts[i];
    }
}

void ArmAimAlign::UpdateDefaultAlignment() {
    if (_aimReference == nullptr) return;
    _shadows[3].Of = _aimReference;
    // Parents go before children: a helper gets its world pose under a parent that is already in
    // place, so the local pose read back from it is right.
    for (Shadow& shadow : _shadows) {
        if (shadow.Of == nullptr || shadow.Helper == nullptr) return;
        shadow.Helper->SetLocalScale(shadow.Of->LocalScale());
        shadow.Helper->SetPose(shadow.Of->Position(), shadow.Of->Rotation());
        shadow.Position = shadow.Helper->LocalPosition();
        shadow.Rotation = shadow.Helper->LocalRotation();
    }
}

void ArmAimAlign::RestoreToLastAlignment() {
    if (_aimReference == nullptr) return;
    for (Shadow& shadow : _shadows) {
        if (shadow.Helper != nullptr) shadow.Helper->SetLocalPose(shadow.Position, shadow.Rotation);
    }
}

void ArmAimAlign::AlignToArmToPosition(Vector3 target, float weight, bool alignUpperArm, bool alignHand) {
    if (_aimReference == nullptr || AimHelper() == nullptr) return;
    if (SmoothIKAlignmentPoint) {
        target = SmoothAndClampPosition(target, MaxHorizontalAlignmentAngle, MaxVerticalAlignmentAngle);
    }
    // With both bones in use, the upper arm takes half the weight and the hand, coming second,
    // corrects what is left: of 20 degrees at weight 1, about 10 each before any smoothing of the
    // bones.
    if (alignUpperArm) AlignUpperArm(target, alignHand ? weight / 2 : weight);
    if (alignHand) AlignHand(target, weight);
}

void ArmAimAlign::AlignUpperArm(Vector3 target, float weight) {
    if (_shadows[0].Of == nullptr) return;
    AlignArmBone(*_shadows[0].Of, *_shadows[0].Helper, _upperArmRotationSmooth, target, weight);
}

void ArmAimAlign::AlignHand(Vector3 target, float weight) {
    if (_shadows[2].Of == nullptr) return;
    AlignArmBone(*_shadows[2].Of, *_shadows[2].Helper, _handRotationSmooth, target, weight);
}

void ArmAimAlign::AlignArmBone(Transform& bone, Transform& boneHelper, Quaternion& smoothRotation, Vector3 target,
                               float weight) {
    // A weight of 0.04 rounds to 0 and drops the smoothed turn, so the next aiming starts from the
    // animated pose; 0.06 rounds to 1 and goes on.
    if (!SmoothIKAlignmentPoint && RoundHalfEven(weight * 10.0) == 0) {
        smoothRotation = None;
        return;
    }
    const Transform& aim = *AimHelper();
    Quaternion wanted = LookRotation(target - aim.Position(), aim.Up());
    if (!SmoothIKAlignmentPoint) {
        // The limits shrink with the weight: 60 degrees at weight 0.5 allow 30.
        wanted = ClampRotation(wanted, MaxHorizontalAlignmentAngle * weight, MaxVerticalAlignmentAngle * weight);
    }
    // The turn is in the bone's own axes, so it can be measured on the helper and applied to the
    // real bone, whose pose may differ.
    Quaternion turn = FromToRotation(boneHelper.DirectionToLocal(aim.Forward()),
                                     boneHelper.DirectionToLocal(wanted * Vector3(0, 0, 1)));
    // A NaN would stay in smoothRotation, which is computed from its own last value.
    if (std::isnan(turn.x) || std::isnan(turn.y) || std::isnan(turn.z)) return;
    turn = NormalizedLerp(None, turn, weight);
    if (!SmoothIKAlignmentPoint) turn = smoothRotation = Slerp(smoothRotation, turn, Smooth * Clock::FixedStep());
    // The shadow turns too, so that the next bone knows where the muzzle points now.
    bone.SetLocalRotation(bone.LocalRotation() * turn);
    boneHelper.SetLocalRotation(boneHelper.LocalRotation() * turn);
}

Quaternion ArmAimAlign::ClampRotation(Quaternion rotation, float maxHorizontalAngle, float maxVerticalAngle) const {
    const Transform& aim = *AimHelper();
    Vector3 angles = ToEuler(LookRotation(aim.DirectionToLocal(rotation * Vector3(0, 0, 1))));
    // DeltaAngle first brings 350 to -10, which a limit of 5 then turns into -5. Roll is dropped.
    float pitch = Clamp(DeltaAngle(0, angles.x), -maxVerticalAngle, maxVerticalAngle);
    float yaw = Clamp(DeltaAngle(0, angles.y), -maxHorizontalAngle, maxHorizontalAngle);
    return LookRotation(aim.DirectionToWorld(FromEuler({pitch, yaw, 0}) * Vector3(0, 0, 1)), aim.Up());
}

Vector3 ArmAimAlign::SmoothAndClampPosition(Vector3 position, float maxHorizontalAngle, float maxVerticalAngle) {
    Vector3 from = AimHelper()->Position();
    // Only the direction is smoothed; the distance is that of the real target. The last direction
    // is clamped first, so the step starts within the limits even after the muzzle has swung away.
    // With Smooth 10 and a frame of 0.02 s, it covers 0.2 of the remaining angle.
    _smoothRotationDirection = Slerp(ClampRotation(_smoothRotationDirection, maxHorizontalAngle, maxVerticalAngle),
                                     LookRotation(position - from, AimHelper()->Up()), Smooth * Clock::Delta());
    return from + _smoothRotationDirection * Vector3(0, 0, 1) * Distance(position, from);
}

}  // namespace game
