#pragma once
#include <array>

#include "engine/base/Quaternion.h"
#include "engine/base/Ref.h"
#include "engine/base/Vector.h"
#include "engine/scene/Transform.h"

namespace game {
using namespace engine;

/// Turns an arm, after the animator has posed it, so that the weapon's muzzle points at a place. It works on a shadow
/// of the arm that keeps the animated pose while a shot shakes the real one.
class ArmAimAlign {
public:
    ArmAimAlign(Transform* upperArm, Transform* foreArm, Transform* hand);
    virtual ~ArmAimAlign() = default;

    Transform* AimReference() const { return _aimReference.Get(); }
    void SetAimReference(Transform* reference) { _aimReference = reference; }

    void UpdateDefaultAlignment();  // the shadow copies the current pose
    void RestoreToLastAlignment();  // the shadow returns to the pose copied last
    void AlignToArmToPosition(Vector3 target, float weight, bool alignUpperArm, bool alignHand);

    bool SmoothIKAlignmentPoint = true;                                    // false: each bone is smoothed on its own
    float Smooth = 0;                                                      // 1/s
    float MaxVerticalAlignmentAngle = 0, MaxHorizontalAlignmentAngle = 0;  // degrees

protected:
    virtual void AlignUpperArm(Vector3 target, float weight);
    virtual void AlignHand(Vector3 target, float weight);
    virtual void AlignArmBone(Transform& bone, Transform& boneHelper, Quaternion& smoothRotation, Vector3 target,
                              float weight);
    virtual Quaternion ClampRotation(Quaternion rotation, float maxHorizontalAngle, float maxVerticalAngle) const;
    virtual Vector3 SmoothAndClampPosition(Vector3 position, float maxHorizontalAngle, float maxVerticalAngle);

private:
    /// The shadows of the upper arm, the forearm, the hand and the muzzle, each the child of the one before.
    struct Shadow {
        Ref<Transform> Of, Helper;
        Vector3 Position{0};
        Quaternion Rotation{1, 0, 0, 0};
    };
    Transform* AimHelper() const { return _shadows[3].Helper.Get(); }

    std::array<Shadow, 4> _shadows;
    Ref<Transform> _aimReference;
    Quaternion _upperArmRotationSmooth{1, 0, 0, 0}, _handRotationSmooth{1, 0, 0, 0};
    Quaternion _smoothRotationDirection{1, 0, 0, 0};
};

}  // namespace game
