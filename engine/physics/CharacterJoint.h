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
    // Pulls the two together again when they are further apart than this.
    bool EnableProjection = false;
    float ProjectionDistance = 0.1f;  // m
    float ProjectionAngle = 180;      // degrees
    // Authored with skeletons and copied from one to the other; the solver here has no use for them.
    bool EnablePreprocessing = true;
    float MassScale = 1, ConnectedMassScale = 1;

private:
    void Fill(JointSettings& settings) const override;

    DESCRIBED(CharacterJoint)
};

}  // namespace engine
