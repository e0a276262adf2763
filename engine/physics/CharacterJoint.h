#pragma once
#include "engine/physics/Joint.h"

namespace engine {

struct JointLimit {
    float Limit = 0;       // degrees; metres for distances
    float Bounciness = 0;  // 0 … 1

    DESCRIBED(JointLimit)
};
struct JointSpring {
    float Spring = 0;  // N m per radian, or N/m; 0: the limit is hard
    float Damper = 0;

    DESCRIBED(JointSpring)
};

/// A limb's joint: twists about its axis and swings about two others.
class CharacterJoint : public Joint {
public:
    Vector3 SwingAxis{0, 1, 0};  // in the object's space; swing 1 turns about it, swing 2 about the third axis
    JointSpring TwistLimitSpring;
    JointLimit LowTwistLimit{-20, 0}, HighTwistLimit{70, 0};
    JointSpring SwingLimitSpring;
    JointLimit Swing1Limit{40, 0}, Swing2Limit{40, 0};  // to both sides

private:
    void Fill(JointSettings& settings) const override;

    DESCRIBED(CharacterJoint)
};

}  // namespace engine
