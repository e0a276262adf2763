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

/// Reaches for a place with an arm or a leg, after the animator has posed it.
class IKSolver {
public:
    IKSolver(Animator* animator, LimbGoal ikGoal);
    virtual ~IKSolver() = default;

    bool IsValidBones() const;
    virtual float IKWeight() const { return _weight; }
    virtual void SetIKWeight(float weight) { _weight = weight; }  // 0: as animated; 1: all the way
    void UpdateIK();                                              // the markers take over the animated pose
    virtual void AnimationToIK();                                 // to the animated place, moved by the offsets
    virtual void SetIKPosition(Vector3 ikPosition, std::optional<Vector3> hintPosition = std::nullopt);
    virtual void SetIKRotation(Quaternion rotation);
    virtual Vector3 GetHintPosition(Vector3 rootPos, Vector3 endPos, float rootBoneLength, float middleBoneLength,
                                    Vector3 middleBoneDirection) const;

    Ref<Transform> rootTransform;                    // the animator's
    Ref<Transform> rootBone, middleBone, endBone;    // of the limb
    Ref<Transform> endBoneRef, middleBoneRef;        // markers in the animated pose
    Ref<Transform> endBoneOffset, middleBoneOffset;  // below them, moved by who holds something

private:
    void CreateBones(const std::string& middleTag, const std::string& endTag);

    float _weight = 0;
};

}  // namespace game
