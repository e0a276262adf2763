#pragma once
#include <optional>
#include <string>

#include "engine/animation/HumanBone.h"
#include "engine/base/Quaternion.h"
#include "engine/base/Ref.h"
#include "engine/base/Vector.h"
#include "engine/scene/Transform.h"

namespace engine {
class Animator;
}

namespace game {
using namespace engine;

/// Moves an arm or a leg to a target after the animator has posed it.
class IKSolver {
public:
    IKSolver(Animator* animator, LimbGoal ikGoal);
    virtual ~IKSolver() = default;

    bool IsValidBones() const;
    virtual float IKWeight() const { return _weight; }
    virtual void SetIKWeight(float weight) { _weight = weight; }  // 0: as animated; 1: fully at the target
    void UpdateIK();                                              // copies the animated pose to the markers
    virtual void AnimationToIK();                                 // moves to the animated place plus the offsets
    virtual void SetIKPosition(Vector3 ikPosition, std::optional<Vector3> hintPosition = std::nullopt);
    virtual void SetIKRotation(Quaternion rotation);
    virtual Vector3 GetHintPosition(Vector3 rootPos, Vector3 endPos, float rootBoneLength, float middleBoneLength,
                                    Vector3 middleBoneDirection) const;

    Ref<Transform> rootTransform;                    // the animator's
    Ref<Transform> rootBone, middleBone, endBone;    // of the limb
    Ref<Transform> endBoneRef, middleBoneRef;        // markers in the animated pose
    Ref<Transform> endBoneOffset, middleBoneOffset;  // their children, moved by whoever sets a grip

private:
    void CreateBones(const std::string& middleTag, const std::string& endTag);

    float _weight = 0;
};

}  // namespace game
