#pragma once
#include <cstdint>

#include "engine/physics/CharacterJoint.h"

namespace engine {

enum class JointMotion : std::uint8_t { Locked, Limited, Free };
DESCRIBE_ENUM(JointMotion, Locked, Limited, Free)

/// Each of the six directions of movement can be locked, limited or free.
class ConfigurableJoint : public Joint {
public:
    Vector3 SecondaryAxis{0, 1, 0};  // y of the joint; z is perpendicular to both
    JointMotion XMotion = JointMotion::Free, YMotion = JointMotion::Free, ZMotion = JointMotion::Free;
    JointMotion AngularXMotion = JointMotion::Free, AngularYMotion = JointMotion::Free,
                AngularZMotion = JointMotion::Free;
    JointLimit LinearLimit;  // m, the same for all three
    JointSpring LinearLimitSpring;
    JointLimit LowAngularXLimit, HighAngularXLimit;
    JointLimit AngularYLimit, AngularZLimit;  // to both sides

private:
    void Fill(JointSettings& settings) const override;

    DESCRIBED(ConfigurableJoint)
};

}  // namespace engine
