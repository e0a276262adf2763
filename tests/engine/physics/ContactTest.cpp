/*
 * Checks what bodies report when they touch and which layers touch at all. Components on the
 * objects record or answer the contact calls while Run steps the physics, and the tests then
 * compare the records with simple mechanics.
 */
#include "tests/engine/physics/PhysicsTest.h"

namespace engine {
namespace {

struct Contacts : PhysicsTest {};

TEST_F(Contacts, AHeadOnHitReportsItsImpulseToBoth) {
    // [car] --15 m/s-->  |wall|      impulse, normal and relative velocity all point into the car
    SceneObject& wall = Box({0, 1, 5}, {6, 4, 1});
    Witness* wallWitness = wall.Add<Witness>();
    RigidBody& car = Crate({0, 1, 0}, 1500, {2, 1, 4});
    Witness* witness = car.Object().Add<Witness>();
    car.SetUsesGravity(false);
    car.SetVelocity({0, 0, 15});
    Run(0.5f);
    ASSERT_EQ(witness->Contacts.size(), 1u);
    const Contact& contact = witness->Contacts[0];
    EXPECT_EQ(contact.OtherBody, nullptr);
    // Impulse divided by mass is the change of speed: the wall takes away the whole 15 m/s. The
    // wall's own record further down has the opposite sign.
    EXPECT_NEAR(contact.Impulse.z / 1500, -15, 0.5f);
    EXPECT_NEAR(contact.RelativeVelocity.z, -15, 0.01f);
    ASSERT_FALSE(witness->Points.empty());
    EXPECT_NEAR(witness->Points[0].Normal.z, -1, 0.01f);
    EXPECT_NEAR(witness->Points[0].Point.z, 4.5f, 0.25f);  // it moves 0.3 m per step
    ASSERT_EQ(wallWitness->Contacts.size(), 1u);
    EXPECT_NEAR(wallWitness->Contacts[0].Impulse.z / 1500, 15, 0.5f);
    EXPECT_EQ(wallWitness->Contacts[0].OtherBody, &car);
}

TEST_F(Contacts, AFallenCrateRestsWithItsWeight) {
    Floor();
    struct Scales : Component {
        float Impulse = 0;
        int Steps = 0;
        void OnContactStays(const Contact& contact) override {
            Impulse += contact.Impulse.y;
            ++Steps;
        }
    };
    RigidBody& crate = Crate({0, 0.55f, 0}, 40);
    Scales* scales = crate.Object().Add<Scales>();
    Run(0.3f);
    // The crate drops 5 cm first. Starting again from zero keeps the blow of the landing out of
    // the sum.
    scales->Impulse = 0;
    scales->Steps = 0;
    Run(0.2f);
    ASSERT_EQ(scales->Steps, 10);
    // Impulse over time is force, and a crate at rest is held up by its weight, 40 * 9.81 = 392.4
    // N.
    EXPECT_NEAR(scales->Impulse / 0.2f, 40 * 9.81f, 4);
    // Asleep, it reports nothing.
    Run(3);
    EXPECT_TRUE(crate.IsSleeping());
    scales->Steps = 0;
    Run(0.2f);
    EXPECT_EQ(scales->Steps, 0);
}

TEST_F(Contacts, AHandlerMayDestroyWhatItTouched) {
    // o -> [glass] [glass] [glass]     each breaks at the first touch, from inside the call
    struct Breaks : Component {
        void OnContactStarted(const Contact&) override { Object().Destroy(); }
    };
    std::vector<Ref<SceneObject>> panes;
    for (int i = 0; i < 3; ++i) {
        SceneObject* pane = SceneObject::Create("glass");
        pane->GetTransform().SetPosition({0, 0, 2.0f + static_cast<float>(i)});
        pane->Add<BoxCollider>()->SetSize({3, 3, 0.1f});
        pane->Add<Breaks>();
        panes.emplace_back(pane);
    }
    SceneObject& ball = Empty({0, 0, 0});
    ball.Add<SphereCollider>()->SetRadius(0.2f);
    RigidBody* body = ball.Add<RigidBody>();
    body->SetUsesGravity(false);
    for (int i = 0; i < 3; ++i) {
        // Breaking a pane may cost the ball speed, so it gets its 8 m/s anew for the next one.
        body->SetVelocity({0, 0, 8});
        Run(0.5f);
        FrameLoop::Step(0);
    }
    // The references must notice that their objects are gone and read as empty.
    for (const Ref<SceneObject>& pane : panes) EXPECT_FALSE(pane);
}

TEST_F(Contacts, LayersThatDoNotMeetPassThrough) {
    Floor().SetLayer(6);
    RigidBody& crate = Crate({0, 1, 0});
    crate.Object().SetLayer(9);
    Physics::SetLayersCollide(6, 9, false);
    Run(1);
    // Free fall for a second from 1 m leads to about -3.9, far below the floor.
    EXPECT_LT(crate.Position().y, -2);
    crate.SetPosition({0, 1, 0});
    // Without this the crate would keep the speed of its long fall.
    crate.SetVelocity({0, 0, 0});
    crate.Object().SetLayer(8);  // a change during play applies from the next step on
    Run(1);
    EXPECT_NEAR(crate.Position().y, 0.5f, 0.02f);
}

}  // namespace
}  // namespace engine
