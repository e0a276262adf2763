/*
 * Bends a limb of two bones so that its end reaches a target, blended by a weight with the
 * animated pose. The constructor finds the three joints and makes markers under the animator;
 * AnimationToIK moves the markers to the animated pose, then aims the limb at their offset
 * children. SetIKPosition and SetIKRotation can also be called directly, position first. The
 * weight starts at 0, at which both do nothing.
 */
#include "game/units/animator/weaponIK/IKSolver.h"

#include "engine/animation/Animator.h"
#include "engine/animation/Limb.h"
#include "engine/base/Errors.h"
#include "engine/base/Geometry.h"
#include "engine/scene/SceneObject.h"
#include "game/common/AssertUtils.h"

namespace game {

namespace {

// Applies the turn in world space, before the bone's own rotation, and goes only the weighted part
// of the way: 0.5 covers half the angle.
void Turn(Transform& bone, Vector3 from, Vector3 to, float weight) {
    bone.SetRotation(Slerp(bone.Rotation(), FromToRotation(from, to) * bone.Rotation(), weight));
}

}  // namespace

IKSolver::IKSolver(Animator* animator, LimbGoal ikGoal) {
    AssertUtils::NotNull(animator, "animator");
    rootTransform = &animator->GetTransform();
    using enum HumanBone;
    struct Limb {
        HumanBone Root, Middle, End;
        const char *MiddleTag, *EndTag;
    };
    // The rows are indexed by LimbGoal, so their order must match its values.
    static constexpr Limb Limbs[] = {{LeftUpperLeg, LeftLowerLeg, LeftFoot, "LeftHint", "LeftFoot"},
                                     {RightUpperLeg, RightLowerLeg, RightFoot, "RightHint", "RightFoot"},
                                     {LeftUpperArm, LeftLowerArm, LeftHand, "LeftHint", "LeftHand"},
                                     {RightUpperArm, RightLowerArm, RightHand, "RightHint", "RightHand"}};
    auto index = static_cast<std::size_t>(ikGoal);
    // For another skeleton or goal the bones stay empty. IsValidBones is then false and the solver
    // leaves the pose alone.
    bool isKnown = animator->IsHuman() && index < std::size(Limbs);
    if (isKnown) {
        rootBone = animator->Bone(Limbs[index].Root);
        middleBone = animator->Bone(Limbs[index].Middle);
        endBone = animator->Bone(Limbs[index].End);
    }
    CreateBones(isKnown ? Limbs[index].MiddleTag : "", isKnown ? Limbs[index].EndTag : "");
}

void IKSolver::CreateBones(const std::string& middleTag, const std::string& endTag) {
    auto make = [](Ref<Transform>& marker, const std::string& name, Transform* parent) {
        if (marker == nullptr) marker = &SceneObject::Create(name, parent)->GetTransform();
    };
    // The markers hang under the animator, not the limb, so solving the limb doesn't drag its own
    // target along. The offsets are children of the markers and keep their local shift when these
    // move.
    make(endBoneRef, endTag + "Ref", rootTransform.Get());
    make(middleBoneRef, middleTag + "Ref", rootTransform.Get());
    make(endBoneOffset, endTag + "Offset", endBoneRef.Get());
    make(middleBoneOffset, middleTag + "Offset", middleBoneRef.Get());
}

bool IKSolver::IsValidBones() const {
    for (const Ref<Transform>* part :
         {&rootBone, &middleBone, &endBone, &endBoneRef, &middleBoneRef, &endBoneOffset, &middleBoneOffset}) {
        if (*part == nullptr) return false;
    }
    return true;
}

void IKSolver::UpdateIK() {
    if (!IsValidBones()) return;
    endBoneRef->SetPose(endBone->Position(), endBone->Rotation());
    middleBoneRef->SetPose(middleBone->Position(), middleBone->Rotation());
}

void IKSolver::AnimationToIK() {
    // The markers must follow the current pose first, or the offsets would be added to an older
    // one.
    UpdateIK();
    if (!IsValidBones()) return;
    SetIKPosition(endBoneOffset->Position(), middleBoneOffset->Position());
    // The rotation comes last, because turning the upper bones also turns the end.
    SetIKRotation(endBoneOffset->Rotation());
}

void IKSolver::SetIKPosition(Vector3 ikPosition, std::optional<Vector3> hintPosition) {
    if (_weight <= 0 || !IsValidBones()) return;
    Vector3 root = rootBone->Position(), middle = middleBone->Position(), end = endBone->Position();
    // Without a hint the limb keeps bending the way it does now. With the root at (0,0,0), the
    // middle at (1,1,0) and the end at (2,0,0), the cross products give (0,4,0), which points from
    // the line between root and end to the middle.
    Vector3 bend = hintPosition ? *hintPosition - root : Cross(end - root, Cross(end - root, end - middle));
    Vector3 joint = GetHintPosition(root, ikPosition, Distance(root, middle), Distance(middle, end), bend);
    Turn(*rootBone, middle - root, joint - root, _weight);
    // The positions are read again because turning the root has moved both joints. At full weight
    // the middle is now at joint, so this turn points the end at the target.
    Turn(*middleBone, endBone->Position() - middleBone->Position(), ikPosition - joint, _weight);
}

void IKSolver::SetIKRotation(Quaternion rotation) {
    if (_weight <= 0 || !IsValidBones()) return;
    endBone->SetRotation(NormalizedLerp(endBone->Rotation(), rotation, _weight));
}

Vector3 IKSolver::GetHintPosition(Vector3 rootPos, Vector3 endPos, float rootBoneLength, float middleBoneLength,
                                  Vector3 middleBoneDirection) const {
    return PlaceJoint(rootPos, endPos, rootBoneLength, middleBoneLength, middleBoneDirection);
}

}  // namespace game
