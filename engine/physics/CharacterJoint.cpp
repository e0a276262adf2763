/*
 * Translates a limb joint's limits from degrees into the radians, bounce and spring values of
 * JointSettings. Fill sets the swing axis and ways 3 to 5: the twist with separate ends, both
 * swings mirrored about zero.
 */
#include "engine/physics/CharacterJoint.h"

#include "engine/physics/PhysicsWorld.h"

namespace engine {

DESCRIBE(JointLimit, Limit, Bounciness)
DESCRIBE(JointSpring, Spring, Damper)
DESCRIBE_DERIVED(CharacterJoint, Joint, SwingAxis, TwistLimitSpring, LowTwistLimit, HighTwistLimit, SwingLimitSpring,
                 Swing1Limit, Swing2Limit)

void CharacterJoint::Fill(JointSettings& settings) const {
    settings.Second = SwingAxis;
    const auto limit = [](JointSettings::Way& way, float low, float high, float bounce, const JointSpring& spring) {
        way.Low = btRadians(low);
        way.High = btRadians(high);
        way.Bounciness = bounce;
        way.LimitSpring = spring.Spring;
        way.LimitDamper = spring.Damper;
    };
    // The bounce comes from the high limit alone. A swing limit of 40 gives about -0.698 to 0.698.
    limit(settings.Ways[3], LowTwistLimit.Limit, HighTwistLimit.Limit, HighTwistLimit.Bounciness, TwistLimitSpring);
    limit(settings.Ways[4], -Swing1Limit.Limit, Swing1Limit.Limit, Swing1Limit.Bounciness, SwingLimitSpring);
    limit(settings.Ways[5], -Swing2Limit.Limit, Swing2Limit.Limit, Swing2Limit.Bounciness, SwingLimitSpring);
}

}  // namespace engine
