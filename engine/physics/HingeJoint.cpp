/*
 * Describes a joint with one open way, the turn about the joint's x axis, and reads its present
 * angle back from the solver.
 */
#include "engine/physics/HingeJoint.h"

#include "engine/physics/PhysicsWorld.h"

namespace engine {

DESCRIBE(HingeLimits, Min, Max, Bounciness)
DESCRIBE(HingeSpring, Spring, Damper, TargetPosition)
DESCRIBE_DERIVED(HingeJoint, Joint, UseLimits, Limits, UseSpring, Spring)

void HingeJoint::Fill(JointSettings& settings) const {
    JointSettings::Way& turn = settings.Ways[3];
    // Low above High means no limit, so without UseLimits the hinge can turn all the way round.
    turn.Low = 1;
    turn.High = -1;
    if (UseLimits) {
        turn.Low = btRadians(Limits.Min);
        turn.High = btRadians(Limits.Max);
        turn.Bounciness = Limits.Bounciness;
    }
    if (UseSpring) {
        turn.Spring = Spring.Spring;
        turn.Damper = Spring.Damper;
        turn.Target = btRadians(Spring.TargetPosition);
    }
}

float HingeJoint::Angle() const {
    const JointPart* part = Part();
    if (part == nullptr || part->Constraint == nullptr) return 0;
    // getAngle returns what the last calculation stored, so the bodies' present poses are taken in
    // first.
    part->Constraint->calculateTransforms();
    return -btDegrees(part->Constraint->getAngle(0));  // the solver's angles have the opposite sign
}

}  // namespace engine
