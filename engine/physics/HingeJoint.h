#pragma once
#include "engine/physics/Joint.h"

namespace engine {

struct HingeLimits {
    float Min = 0, Max = 0;  // degrees from its initial position, -180 … 180
    float Bounciness = 0;    // 0 … 1

    DESCRIBED(HingeLimits)
};
struct HingeSpring {
    float Spring = 0;          // N m per radian
    float Damper = 0;          // N m s per radian
    float TargetPosition = 0;  // degrees

    DESCRIBED(HingeSpring)
};

/// A joint like a door's: turns about one axis.
class HingeJoint : public Joint {
public:
    bool UseLimits = false;
    HingeLimits Limits;
    bool UseSpring = false;
    HingeSpring Spring;

    float Angle() const;  // degrees from its initial position

private:
    void Fill(JointSettings& settings) const override;

    DESCRIBED(HingeJoint)
};

}  // namespace engine
