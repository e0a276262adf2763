/*
 * Finds the arm bones through an animator and builds the aligners that aim each arm. Bones are
 * looked up again at each call, while the aligners are made once, on demand, and kept.
 */
#include "game/units/animator/weaponIK/ArmBonesProvider.h"

#include "engine/animation/Animator.h"
#include "engine/scene/SceneObject.h"

namespace game {

namespace {

Transform* BoneOf(const Animator* animator, HumanBone bone) {
    return animator == nullptr ? nullptr : animator->Bone(bone);
}

}  // namespace

// An animator set in the field wins over the one on the same object.
Animator* ArmBonesProvider::Source() const { return animator != nullptr ? animator.Get() : Object().Get<Animator>(); }

Transform* ArmBonesProvider::leftHand() const { return BoneOf(Source(), HumanBone::LeftHand); }
Transform* ArmBonesProvider::rightHand() const { return BoneOf(Source(), HumanBone::RightHand); }
Transform* ArmBonesProvider::rightLowerArm() const { return BoneOf(Source(), HumanBone::RightLowerArm); }
Transform* ArmBonesProvider::leftLowerArm() const { return BoneOf(Source(), HumanBone::LeftLowerArm); }
Transform* ArmBonesProvider::rightUpperArm() const { return BoneOf(Source(), HumanBone::RightUpperArm); }
Transform* ArmBonesProvider::leftUpperArm() const { return BoneOf(Source(), HumanBone::LeftUpperArm); }

Transform* ArmBonesProvider::GetUpper(bool isUsingLeftHand) const {
    return isUsingLeftHand ? leftUpperArm() : rightUpperArm();
}

ArmAimAlign* ArmBonesProvider::GetAimAlign(bool isLeftHand) {
    // Both aligners are made together, so testing the left one is enough. Until the left upper arm
    // is found, each call returns nullptr and the next one tries again. Making them adds helper
    // objects to the skeleton, so it must happen only once.
    if (!_leftAimAlign) {
        if (leftUpperArm() == nullptr) return nullptr;
        _leftAimAlign.emplace(leftUpperArm(), leftLowerArm(), leftHand());
        _rightAimAlign.emplace(rightUpperArm(), rightLowerArm(), rightHand());
    }
    return isLeftHand ? &*_leftAimAlign : &*_rightAimAlign;
}

DESCRIBE(ArmBonesProvider, animator)

}  // namespace game
