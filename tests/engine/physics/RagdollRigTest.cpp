/*
 * Checks a rig that gives a skeleton's bones physical bodies. While it follows the pose, the test
 * moves the transforms and the bodies go along; after Simulate the bodies fall freely and move the
 * bones, until FollowPose turns this round again. The tests look at the moment of changing over,
 * at what a walking person does to things in the way, and at whether the joints hold. Speeds are
 * never given to a following rig: they result from how far the person is moved before each step.
 */
#include "engine/physics/RagdollRig.h"

#include <algorithm>

#include "engine/animation/HumanBone.h"
#include "tests/engine/physics/PhysicsTest.h"

namespace engine {
namespace {

struct Ragdolls : PhysicsTest {
    Transform* Bones[18]{};

    RagdollRig& Person(Vector3 at) {
        struct Bone {
            int Parent;
            Vector3 Offset;
        };
        // Each bone's parent and its offset from that parent. The place in the table is the value
        // of the bone in HumanBone, as At relies on it. A parent must come before its children,
        // because the loop below looks it up among the bones already made.
        const Bone skeleton[] = {{-1, {0, .98f, 0}},     {0, {-.095f, -.03f, 0}}, {0, {.095f, -.03f, 0}},
                                 {1, {0, -.45f, 0}},     {2, {0, -.45f, 0}},      {3, {0, -.43f, 0}},
                                 {4, {0, -.43f, 0}},     {0, {0, .10f, 0}},       {7, {0, .13f, 0}},
                                 {8, {0, .12f, 0}},      {9, {0, .17f, 0}},       {10, {0, .045f, 0}},
                                 {9, {-.215f, .11f, 0}}, {9, {.215f, .11f, 0}},   {12, {0, -.29f, 0}},
                                 {13, {0, -.29f, 0}},    {14, {0, -.26f, 0}},     {15, {0, -.26f, 0}}};
        SceneObject& person = Empty(at);
        for (int i = 0; i < 18; ++i) {
            // The first bone hangs below the person. All have a parent, so the fixture records
            // just the person and the bones go with it.
            SceneObject& bone =
                Empty({0, 0, 0}, skeleton[i].Parent < 0 ? &person.GetTransform() : Bones[skeleton[i].Parent]);
            bone.GetTransform().SetLocalPosition(skeleton[i].Offset);
            Bones[i] = &bone.GetTransform();
        }
        auto* rig = person.Add<RagdollRig>();
        rig->Build(Bones);
        return *rig;
    }
    Transform& At(HumanBone bone) { return *Bones[static_cast<std::size_t>(bone)]; }
};

TEST_F(Ragdolls, FollowsThePoseThenFallsWithItsSpeed) {
    //  o            walks at 3 m/s, falls on, lies still, stays in one piece
    // /|\  ->  _o/\_
    Floor();
    RagdollRig& rig = Person({0, 0, 0});
    Transform& person = rig.GetTransform();
    for (int i = 0; i < 20; ++i) {
        // 0.06 in a step of 0.02 seconds is 3 m/s; twenty steps lead to z = 1.2.
        person.SetPosition(person.Position() + Vector3{0, 0, 0.06f});
        Run(0.02f);
    }
    // The tolerance leaves room for the bodies to be one step, 0.06, behind.
    EXPECT_NEAR(rig.Root()->Position().z, 1.2f, 0.07f);
    rig.Simulate();
    EXPECT_NEAR(rig.Root()->Velocity().z, 3, 0.1f);
    float quiet = 0;
    for (int i = 0; i < 300; ++i) {
        Run(0.02f);
        // The knee's joint may give a little in the fall, but the lower leg must stay within 10 cm
        // of its place below the thigh.
        EXPECT_LT(Length(At(HumanBone::LeftLowerLeg).LocalPosition() - Vector3{0, -0.45f, 0}), 0.1f);
        // Ends up as the last moment at which the hips were faster than 1 m/s. If that was step
        // 100, quiet is 2 seconds.
        if (Length(rig.Root()->Velocity()) > 1) quiet = static_cast<float>(i) * 0.02f;
    }
    EXPECT_LT(quiet, 2.5f);
    for (const RigidBody* body : rig.Bodies()) EXPECT_TRUE(body->IsSleeping());
    EXPECT_LT(At(HumanBone::Head).Position().y, 0.5f);
    EXPECT_GT(At(HumanBone::Head).Position().y, 0);

    // Now the pose's owner moves the limbs again.
    rig.FollowPose();
    // Moving a bone works again only because the rig no longer writes the bodies' places into it.
    At(HumanBone::Hips).SetPosition({5, 1, 5});
    Run(0.1f);
    EXPECT_NEAR(rig.Root()->Position().x, 5, 1e-3f);
    EXPECT_NEAR(At(HumanBone::Hips).Position().y, 1, 1e-3f);
}

TEST_F(Ragdolls, IsHitWhereThePersonIsNow) {
    // o ....> o      nothing else is near: until a shot is fired, the simulation needn't know where limbs are
    RagdollRig& rig = Person({0, 0, 0});
    Run(0.5f);
    // A ray across the person's path at the height of the trunk. It reports whether somebody
    // stands at this z.
    const auto isHitAt = [](float z) {
        RayHit hit;
        return Physics::Raycast({-5, 1.1f, z}, {1, 0, 0}, 10, ~0u, {&hit, 1}) == 1;
    };
    EXPECT_TRUE(isHitAt(0));
    for (int i = 0; i < 50; ++i) {
        rig.GetTransform().SetPosition({0, 0, 0.06f * static_cast<float>(i + 1)});
        Run(0.02f);
    }
    EXPECT_FALSE(isHitAt(0));
    EXPECT_TRUE(isHitAt(3));
    rig.Simulate();
    // The speed must be known although no step needed the limbs' places on the way; hence the
    // wider tolerance.
    EXPECT_NEAR(rig.Root()->Velocity().z, 3, 0.5f);
}

TEST_F(Ragdolls, WalkingAgainstACarDoesNotPushIt) {
    Floor();
    // Car and crate stand side by side across the person's path, so that one walk at 1.5 m/s runs
    // into both. The heavy one must stay, the light one must give way.
    RigidBody& car = Crate({0.4f, 0.7f, 2}, 1400, {1, 1.4f, 1});
    RigidBody& crate = Crate({-0.4f, 0.3f, 2}, 15, {0.6f, 0.6f, 0.6f});
    Run(0.2f);
    RagdollRig& rig = Person({0, 0, 0});
    for (int i = 1; i <= 80; ++i) {
        rig.GetTransform().SetPosition({0, 0, 0.03f * static_cast<float>(i)});
        Run(0.02f);
    }
    EXPECT_NEAR(car.Position().z, 2, 0.02f);
    EXPECT_GT(crate.Position().z, 2.2f);
    // Nor does running after one that rolls slowly.
    rig.GetTransform().SetPosition({0.4f, 0, 0});
    // Lets the jump back to the start pass before the run begins.
    Run(0.04f);
    for (int i = 1; i <= 20; ++i) {
        rig.GetTransform().SetPosition({0.4f, 0, 0.1f * static_cast<float>(i)});
        // Set anew before each step, so the check below measures the push of a single step and not
        // a sum of them.
        car.SetVelocity({0, 0, 1});
        Run(0.02f);
        EXPECT_LT(car.Velocity().z, 1.1f);
    }
    // A car driving up hits him.
    rig.GetTransform().SetPosition({0.4f, 0, 5});
    car.SetVelocity({0, 0, 10});
    Run(0.4f);
    // In 0.4 seconds the car would cover 4 m, more than the gap to the person. Losing over 2 m/s
    // shows that it really hit him.
    EXPECT_LT(car.Velocity().z, 8);
}

TEST_F(Ragdolls, AnArmThatSnapsUpDoesNotHurlThingsAway) {
    //      ___           ___
    //  o  |   |      o__|   |
    // /|  |   |  ->  |  |   |
    // / \ |___|     / \ |___|
    Floor();
    RigidBody& crate = Crate({0, 1.2f, 0.8f}, 120, {1.6f, 2.4f, 0.8f});
    Person({0, 0, 0});
    float fastest = 0;
    for (int i = 0; i < 20; ++i) {
        const float swing = static_cast<float>(i) * 0.2f;  // degrees
        // Swings by 0.2 degrees a step up to 1.8, then jumps to -90 within one step. Taken
        // literally, that jump would be an enormous speed for the hand.
        At(HumanBone::LeftUpperArm).SetLocalRotation(AngleAxis(i < 10 ? swing : -90, {1, 0, 0}));
        Run(0.02f);
        fastest = std::max(fastest, Length(crate.Velocity()));
    }
    // The arm has to touch the crate at all, or the upper limit would prove nothing.
    EXPECT_GT(fastest, 0.1f);
    EXPECT_LT(fastest, 6);
}

TEST_F(Ragdolls, SurvivesABlast) {
    Floor();
    RagdollRig& rig = Person({0, 0, 0});
    Run(0.1f);
    rig.Simulate();
    // The same impulse for each body, whatever its mass, which strains the joints between them.
    for (RigidBody* body : rig.Bodies()) body->AddForce({10, 25, 40}, ForceMode::Impulse);
    Run(6);
    for (const RigidBody* body : rig.Bodies()) {
        // No limb may be torn off: nothing on a whole person is further than this from the hips.
        EXPECT_LT(Length(body->Position() - rig.Root()->Position()), 1.6f);
        EXPECT_GT(body->Position().y, -0.05f);
    }
}

}  // namespace
}  // namespace engine
