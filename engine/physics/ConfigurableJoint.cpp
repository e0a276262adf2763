/*
 * Translates the fields of a joint into JointSettings, where ways 0 to 2 are movements along the
 * joint's axes and 3 to 5 turns about them. The physics world calls Fill during its updates and
 * compares the result with what it applied last, so Fill works from the fields alone.
 */
#include "engine/physics/ConfigurableJoint.h"

#include "engine/physics/PhysicsWorld.h"

namespace engine {

DESCRIBE_DERIVED(ConfigurableJoint, Joint, SecondaryAxis, XMotion, YMotion, ZMotion, AngularXMotion, AngularYMotion,
                 AngularZMotion, LinearLimit, LinearLimitSpring, LowAngularXLimit, HighAngularXLimit, AngularYLimit,
                 AngularZLimit)

void ConfigurableJoint::Fill(JointSettings& settings) const {
    settings.Second = SecondaryAxis;
    const auto set = [](JointSettings::Way& way, JointMotion motion, float low, float high, float bounce) {
        // Leaves the defaults of Way as they are, so those have to describe a way that cannot
        // move.
        if (motion == JointMotion::Locked) return;
        // Low above High tells the solver that there is no limit; equal values would hold the way
        // in place.
        way.Low = motion == JointMotion::Free ? 1 : low;
        way.High = motion == JointMotion::Free ? -1 : high;
        way.Bounciness = bounce;
    };
    const JointMotion along[] = {XMotion, YMotion, ZMotion};
    for (int i = 0; i < 3; ++i) {
        set(settings.Ways[i], along[i], -LinearLimit.Limit, LinearLimit.Limit, LinearLimit.Bounciness);
        settings.Ways[i].LimitSpring = LinearLimitSpring.Spring;
        settings.Ways[i].LimitDamper = LinearLimitSpring.Damper;
    }
    set(settings.Ways[3], AngularXMotion, btRadians(LowAngularXLimit.Limit), btRadians(HighAngularXLimit.Limit),
        HighAngularXLimit.Bounciness);
    set(settings.Ways[4], AngularYMotion, -btRadians(AngularYLimit.Limit), btRadians(AngularYLimit.Limit),
        AngularYLimit.Bounciness);
    set(settings.Ways[5], AngularZMotion, -btRadians(AngularZLimit.Limit), btRadians(AngularZLimit.Limit),
        AngularZLimit.Bounciness);
}

}  // namespace engine
