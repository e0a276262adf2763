#include "game/vehicles/damage/PartBodies.h"

#include <gtest/gtest.h>

#include "engine/base/Geometry.h"
#include "engine/loop/Clock.h"
#include "engine/loop/FrameLoop.h"
#include "engine/physics/RigidBody.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"

namespace game {
namespace {

struct PartBodiesTest : testing::Test {
    void TearDown() override { FrameLoop::Reset(); }

    /// A door that its spring pulls open.
    static Transform& HangDoor() {
        SceneObject* car = SceneObject::Create("Car");
        auto* body = car->Add<RigidBody>();
        body->SetKinematic(true);
        SceneObject* door = SceneObject::Create("Door", &car->GetTransform());
        PartHinge hinge;
        hinge.ConnectedBody = body;
        hinge.Mass = 20;
        hinge.Axis = {0, 1, 0};
        hinge.UseSpring = true;
        hinge.Spring.Spring = 4;
        hinge.Spring.Damper = 8;
        hinge.Spring.TargetPosition = 60;
        door->Add<HingeJointSimplify>()->SetSettings(hinge);
        return door->GetTransform();
    }
    static float Opened(const Transform& door) { return ToEuler(door.LocalRotation()).y; }
    static void Run(int frames, int framesPerSecond) {
        for (int i = 0; i < frames; ++i) FrameLoop::Step(1 / static_cast<float>(framesPerSecond));
    }
};

//  |   /   /_    open equally far after a third of a second, at any frame rate
TEST_F(PartBodiesTest, DoorsSwingEquallyFastAtAnyFrameRate) {
    Transform& usual = HangDoor();
    Run(20, 60);
    const float angle = Opened(usual);
    EXPECT_GT(angle, 10);
    for (int rate : {30, 120}) {
        FrameLoop::Reset();
        Transform& door = HangDoor();
        Run(rate / 3, rate);
        EXPECT_NEAR(Opened(door), angle, angle * 0.12f) << rate << " frames a second";
    }
}

TEST_F(PartBodiesTest, DoorsStandStillInAPause) {
    Transform& door = HangDoor();
    Run(10, 60);
    const float angle = Opened(door);
    Clock::SetTimeScale(0);
    Run(30, 60);
    EXPECT_EQ(Opened(door), angle);
}

}  // namespace
}  // namespace game
