/*
 * Checks doors, limbs, breakable ties and trailers held by joints. A joint is added to one body
 * and set up through its fields; without a connected body it holds to a fixed place in the world.
 * The tests then push with forces, torques or impulses, step the physics and measure angles and
 * gaps from the transforms, so a joint that only reports the right angle doesn't pass.
 */
#include "engine/physics/CharacterJoint.h"
#include "engine/physics/ConfigurableJoint.h"
#include "engine/physics/HingeJoint.h"
#include "tests/engine/physics/PhysicsTest.h"

namespace engine {
namespace {

struct Joints : PhysicsTest {
    HingeJoint& Door() {
        RigidBody& door = Crate({0, 1.1f, 0}, 20, {1, 2, 0.06f});
        auto* hinge = door.Object().Add<HingeJoint>();
        // The door is 1 m wide, so this is its left edge, halfway up. Anchor and axis are given in
        // the door's own space.
        hinge->Anchor = {-0.5f, 0, 0};
        hinge->Axis = {0, 1, 0};
        return *hinge;
    }
};

TEST_F(Joints, ADoorSwingsWithinItsLimits) {
    // o-----   pushed at the handle, it opens to the limit on that side, and the hinge holds
    HingeJoint& hinge = Door();
    hinge.UseLimits = true;
    hinge.Limits = {-100, 30, 0};
    RigidBody& door = *hinge.Body();
    // The second push starts where the first one ended, at -100 degrees, and has to carry the door
    // 130 degrees to the other limit.
    for (const float push : {40.0f, -40.0f}) {
        door.AddForceAt(door.GetTransform().Forward() * push, door.GetTransform().ToWorld({0.5f, 0, 0}),
                        ForceMode::Impulse);
        float widest = 0;
        for (int i = 0; i < 150; ++i) {
            Run(0.02f);
            widest = std::max(widest, std::abs(hinge.Angle()));
            // Checked after each step, and not just at the end: the hinged edge may stray no more
            // than 2 cm even while the door hits its limit.
            EXPECT_LT(Length(door.GetTransform().ToWorld({-0.5f, 0, 0}) - Vector3{-0.5f, 1.1f, 0}), 0.02f);
        }
        // Pushed forwards at its right end it turns left, which is negative about the up axis.
        EXPECT_NEAR(hinge.Angle(), push > 0 ? -100 : 30, 3);
        // Confirms the angle from the pose: the right end's z is minus the sine of the angle, 0.98
        // at -100 degrees and -0.5 at 30.
        EXPECT_NEAR(door.GetTransform().Right().z, push > 0 ? 0.98f : -0.5f, 0.06f);
        EXPECT_LT(widest, 106);
    }
}

TEST_F(Joints, ALimbBendsAndTwistsAsFarAsItsLimits) {
    RigidBody& arm = Crate({0, 2, 0}, 3, {0.2f, 0.2f, 0.6f});
    arm.SetUsesGravity(false);
    auto* shoulder = arm.Object().Add<CharacterJoint>();
    // The joint sits at one end of the limb, which is 0.6 m long.
    shoulder->Anchor = {0, 0, -0.3f};
    shoulder->Axis = {0, 0, 1};
    shoulder->Swing1Limit.Limit = 25;  // to the sides
    shoulder->Swing2Limit.Limit = 40;  // up and down
    const Transform& pose = arm.GetTransform();
    struct Way {
        Vector3 Torque;
        float Limit;
        std::function<float()> Angle;
    };
    const auto aside = [&] { return std::atan2(pose.Forward().x, pose.Forward().z) * DegreesPerRadian; };
    const auto down = [&] { return std::asin(-pose.Forward().y) * DegreesPerRadian; };
    const auto twist = [&] { return std::atan2(pose.Right().y, pose.Up().y) * DegreesPerRadian; };
    // The torque stays on for 3 s, so the limits are measured under load. The twist limits of 70
    // and -20 aren't set above; they are the joint's defaults.
    for (const Way& way : {Way{{0, 3, 0}, 25, aside}, Way{{0, -3, 0}, -25, aside}, Way{{3, 0, 0}, 40, down},
                           Way{{-3, 0, 0}, -40, down}, Way{{0, 0, 1}, 70, twist}, Way{{0, 0, -1}, -20, twist}}) {
        for (int i = 0; i < 150; ++i) {
            arm.AddTorque(way.Torque);
            Run(0.02f);
        }
        EXPECT_NEAR(way.Angle(), way.Limit, 4) << way.Torque.x << way.Torque.y << way.Torque.z;
        arm.GetTransform().SetPose({0, 2, 0}, {1, 0, 0, 0});
        // Writing the pose leaves the speed as it is, so both speeds are cleared for the next way
        // to start from rest.
        arm.SetVelocity(Vector3{0});
        arm.SetAngularVelocity(Vector3{0});
    }
}

TEST_F(Joints, ASpringShutsTheDoor) {
    HingeJoint& hinge = Door();
    hinge.UseSpring = true;
    hinge.Spring = {30, 12, 0};
    hinge.Body()->AddTorque({0, 25, 0}, ForceMode::Impulse);
    Run(0.3f);
    // Shows that the door did open; otherwise the angle of 0 at the end would prove nothing.
    EXPECT_GT(hinge.Angle(), 20);
    Run(6);
    EXPECT_NEAR(hinge.Angle(), 0, 3);
}

TEST_F(Joints, BreaksWhenPulledTooHardAndReportsIt) {
    // |---[ ]---> pulled harder and harder: it holds 300 N, not 600
    struct Hears : Component {
        int Broken = 0;
        void OnJointBroken(Joint&) override { ++Broken; }
    };
    RigidBody& crate = Crate({0, 0, 0});
    crate.SetUsesGravity(false);
    auto* joint = crate.Object().Add<ConfigurableJoint>();
    joint->XMotion = joint->YMotion = joint->ZMotion = JointMotion::Locked;
    // Lies between the two pulls of 300 N and 600 N.
    joint->BreakForce = 400;
    Hears* hears = crate.Object().Add<Hears>();
    for (int i = 0; i < 50; ++i) {
        crate.AddForce({0, 0, 300});
        Run(0.02f);
    }
    EXPECT_EQ(hears->Broken, 0);
    EXPECT_LT(crate.Position().z, 0.01f);
    for (int i = 0; i < 50; ++i) {
        crate.AddForce({0, 0, 600});
        Run(0.02f);
    }
    // Reported once, although the pull goes on after the break.
    EXPECT_EQ(hears->Broken, 1);
    EXPECT_GT(crate.Position().z, 1);
}

TEST_F(Joints, ATrailerIsPulledInAndFollows) {
    // [car]  . .  [trailer]     the limit shrinks to zero, then it is towed without touching
    RigidBody& car = Crate({0, 0, 0}, 1500, {2, 1, 4});
    RigidBody& trailer = Crate({0, 0, -5}, 500, {2, 1, 4});
    car.SetUsesGravity(false);
    trailer.SetUsesGravity(false);
    auto* hitch = trailer.Object().Add<ConfigurableJoint>();
    hitch->ConnectedBody = &car;
    hitch->AutoConfigureConnectedAnchor = false;
    // The bodies are 4 m long, so both anchors lie 0.2 m beyond their ends. When they meet, 0.4 m
    // remain between car and trailer. At the start they are at -2.2 and -2.8, a gap of 0.6 m, just
    // what the first limit allows.
    hitch->Anchor = {0, 0, 2.2f};
    hitch->ConnectedAnchor = {0, 0, -2.2f};
    hitch->XMotion = hitch->YMotion = hitch->ZMotion = JointMotion::Limited;
    hitch->LinearLimitSpring = {1e7f, 1e6f};
    const auto gap = [&] {
        return Length(car.GetTransform().ToWorld({0, 0, -2.2f}) - trailer.GetTransform().ToWorld({0, 0, 2.2f}));
    };
    for (float limit = 0.6f; limit >= 0; limit -= 0.01f) {
        hitch->LinearLimit.Limit = limit;
        Run(0.02f);
    }
    // Repeated subtraction of 0.01 needn't land on zero exactly, so the last limit is set by hand.
    hitch->LinearLimit.Limit = 0;
    Run(1);
    EXPECT_LT(gap(), 0.05f);
    for (int i = 0; i < 100; ++i) {
        // 6000 N on 2000 kg give 3 m/s², about 6 m in 2 s if the trailer comes along.
        car.AddForce({0, 0, 6000});
        Run(0.02f);
    }
    EXPECT_GT(car.Position().z, 3);
    EXPECT_LT(gap(), 0.05f);
}

}  // namespace
}  // namespace engine
