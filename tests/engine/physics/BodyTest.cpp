/*
 * Checks how rigid bodies fall, sleep, take forces, carry each other and meet thin or jointed
 * surfaces. Most tests place crates, let Run step the physics for some seconds and compare
 * positions or speeds with values worked out by hand. Two go another way: one calls the steps and
 * the interpolation itself, the other lets the frame loop do it. Where a test spawns bodies in a
 * loop at the same place, it removes the old one before the next appears.
 */
#include <memory>

#include "engine/loop/Clock.h"
#include "tests/engine/physics/PhysicsTest.h"

namespace engine {
namespace {

struct Bodies : PhysicsTest {};

TEST_F(Bodies, AStackFallsAsleepAndWakesWhenItsFloorGoes) {
    // [ ]
    // [ ]
    // [ ]
    // ===  <- taken away
    SceneObject& floor = Box({0, -0.5f, 0}, {10, 1, 10});
    std::vector<RigidBody*> stack;
    for (int i = 0; i < 3; ++i) stack.push_back(&Crate({0, 0.5f + static_cast<float>(i), 0}));
    Run(3);
    for (const RigidBody* crate : stack) EXPECT_TRUE(crate->IsSleeping());
    EXPECT_NEAR(stack[2]->Position().y, 2.5f, 0.03f);
    Gone(floor);
    Run(0.5f);
    // The upper two crates never touched the floor, so waking has to spread up the stack. Half a
    // second of free fall gives 9.81 * 0.5 = 4.9 m/s, which a crate that woke late would miss.
    for (const RigidBody* crate : stack) EXPECT_LT(crate->Velocity().y, -4);
}

TEST_F(Bodies, SleepsUntilTouched) {
    RigidBody& crate = Crate({0, 5, 0});
    crate.Sleep();
    Run(1);
    // Compared exactly: a sleeping body isn't moved at all, even in mid-air. The sideways push
    // below wakes it, and gravity takes hold again.
    EXPECT_EQ(crate.Position().y, 5);
    crate.SetVelocity({1, 0, 0});
    Run(0.2f);
    EXPECT_LT(crate.Position().y, 5);
}

TEST_F(Bodies, ForcesByKind) {
    // Each row gives a crate of 10 kg the same 2 m/s in one step.
    const struct {
        ForceMode Mode;
        float Amount;
    } rows[] = {{ForceMode::Force, 1000},
                {ForceMode::Acceleration, 100},
                {ForceMode::Impulse, 20},
                {ForceMode::VelocityChange, 2}};
    // With a step of 0.02 s: 1000 N / 10 kg * 0.02 s = 2, 100 m/s² * 0.02 s = 2, 20 Ns / 10 kg =
    // 2, and the last is the speed itself.
    for (const auto& row : rows) {
        RigidBody& crate = Crate({0, 0, 0});
        crate.SetUsesGravity(false);
        crate.AddForce({0, 0, row.Amount}, row.Mode);
        Run(0.02f);
        EXPECT_NEAR(crate.Velocity().z, 2, 1e-3f);
        Gone(crate.Object());
    }
}

TEST_F(Bodies, FrozenAxesDoNotMove) {
    Floor();
    RigidBody& crate = Crate({0, 0.5f, 0});
    crate.SetConstraints(FreezePositionY | FreezePositionZ | FreezeRotation);
    // The impulse acts on all three axes and away from the centre, so without the constraints the
    // crate would rise, drift along z and turn. Only x is left free.
    crate.AddForceAt({30, 50, 40}, {0.5f, 1, 0.5f}, ForceMode::Impulse);
    Run(0.1f);
    EXPECT_GT(crate.Position().x, 0.1f);
    EXPECT_EQ(crate.Position().z, 0);
    EXPECT_NEAR(crate.Rotation().w, 1, 1e-6f);
    crate.SetConstraints(FreezeNone);
    crate.AddForce({0, 0, 50}, ForceMode::Impulse);
    Run(0.1f);
    EXPECT_GT(crate.Position().z, 0.1f);
}

TEST_F(Bodies, TheChosenCentreOfMassStays) {
    RigidBody& crate = Crate({0, 0, 0});
    EXPECT_NEAR(crate.CentreOfMass().y, 0, 1e-5f);
    crate.SetCentreOfMass({0, -0.4f, 0});
    auto* more = crate.Object().Add<BoxCollider>();
    more->SetCentre({0, 3, 0});
    EXPECT_NEAR(crate.CentreOfMass().y, -0.4f, 1e-5f);
    EXPECT_NEAR(crate.Position().y, 0, 1e-5f);
    crate.ResetCentreOfMass();
    // Worked out from both boxes again, halfway between their centres at 0 and 3. The position
    // stays put, because it is the object's origin and not the centre of mass.
    EXPECT_NEAR(crate.CentreOfMass().y, 1.5f, 1e-4f);
    EXPECT_NEAR(crate.Position().y, 0, 1e-5f);
}

TEST_F(Bodies, TheTransformIsInterpolatedBetweenSteps) {
    // 60 frames and 50 steps a second: without interpolation the crate would advance 0.4, 0.4, 0.4, 0 … m
    RigidBody& crate = Crate({0, 0, 0});
    crate.SetUsesGravity(false);
    crate.SetInterpolation(Interpolation::Interpolate);
    crate.SetVelocity({0, 0, 20});
    float time = 0, last = 0;
    for (int frame = 0; frame < 60; ++frame) {
        time += 1 / 60.0f;
        // Must come before the first step of a frame, and is left out in frames without a step.
        // The time left over then picks the pose shown: after the second frame 0.0333 - 0.02 =
        // 0.0133 s remain, which is 0.67 of the way between two steps.
        if (time >= 0.02f) Physics::BeginSteps();
        for (; time >= 0.02f; time -= 0.02f) {
            if (frame % 2 == 0) crate.RotateTo(Yaw(static_cast<float>(frame)));  // like hand-steered cars
            Physics::Step(0.02f);
        }
        Physics::ShowBetweenSteps(time / 0.02f);
        const float at = crate.GetTransform().Position().z;
        if (frame > 2) EXPECT_NEAR(at - last, 20 / 60.0f, 1e-3f) << frame;
        last = at;
    }
    // What is shown lies between the last two steps, so the body itself is ahead of it.
    EXPECT_GT(crate.Position().z, last);
}

TEST_F(Bodies, TheFrameLoopMovesAndPausesThem) {
    RigidBody& crate = Crate({0, 100, 0});
    for (int frame = 0; frame < 60; ++frame) FrameLoop::Step(1 / 60.0f);
    const float height = crate.GetTransform().Position().y;
    EXPECT_NEAR(height, 100 - 4.9f, 0.2f);
    Clock::SetTimeScale(0);
    for (int frame = 0; frame < 60; ++frame) FrameLoop::Step(1 / 60.0f);
    // At time scale 0 the frames go on but no simulated time passes, so the height must be exactly
    // the same.
    EXPECT_EQ(crate.GetTransform().Position().y, height);
}

TEST_F(Bodies, RunsAreRepeatable) {
    // A heap of crates falls through a trigger and over a person, twice: with exactly the same result.
    const auto play = [this] {
        std::vector<SceneObject*> all{&Floor()};
        std::vector<RigidBody*> crates;
        for (int i = 0; i < 40; ++i) {
            const auto x = static_cast<float>(i % 3), y = static_cast<float>(i);
            crates.push_back(
                &Crate({0.3f * x, 2 + 1.1f * y, 0.2f * std::sin(y)}, 5 + x, {0.5f + 0.2f * x, 0.6f, 0.7f}));
            all.push_back(&crates.back()->Object());
        }
        SceneObject& person = Empty({0.2f, 0, 0});
        person.Add<CharacterController>();
        all.push_back(&person);
        std::vector<float> trace;
        for (int i = 0; i < 200; ++i) {
            Run(0.02f);
            person.Get<CharacterController>()->Move({0.01f, -0.05f, 0});
            for (const RigidBody* crate : crates) trace.push_back(crate->Position().x + crate->Rotation().y);
            trace.push_back(person.GetTransform().Position().x);
        }
        // The second run has to start from the same state as the first, so nothing of the scene or
        // of the frame loop's time may be left over.
        for (SceneObject* object : all) Gone(*object);
        FrameLoop::Reset();
        return trace;
    };
    const std::vector<float> first = play();
    // Holds a block of memory during the second run, so that new objects may land at other
    // addresses. A result that depended on the order of pointers could then differ.
    const std::vector<std::unique_ptr<int>> shiftsTheHeap(999);
    EXPECT_EQ(first, play());
}

TEST_F(Bodies, AWrittenTransformMovesTheBodyAndKeepsItsSpeed) {
    RigidBody& crate = Crate({0, 9, 0});
    crate.SetVelocity({3, 0, 0});
    crate.GetTransform().SetPosition({0, 50, 0});
    EXPECT_NEAR(crate.Position().y, 50, 1e-5f);
    Run(0.02f);
    EXPECT_NEAR(crate.Velocity().x, 3, 1e-3f);
    EXPECT_NEAR(crate.Position().y, 50, 0.1f);
}

TEST_F(Bodies, APlatformCarriesWhatStandsOnIt) {
    //   [crate]
    // <=========> 2 m/s
    RigidBody& platform = Crate({0, 0, 0}, 1, {4, 0.4f, 4});
    platform.SetKinematic(true);
    RigidBody& crate = Crate({0, 0.7f, 0});
    Run(0.5f);
    for (int i = 0; i < 100; ++i) {
        // 0.04 m in a step of 0.02 s is 2 m/s, and 100 steps make 4 m. The crate is given no speed
        // of its own; it has to get it from the platform.
        platform.MoveTo(platform.Position() + Vector3{0, 0, 0.04f});
        Run(0.02f);
    }
    EXPECT_NEAR(platform.GetTransform().Position().z, 4, 1e-3f);
    EXPECT_NEAR(crate.Position().z, 4, 0.4f);  // it slips a little at the start
}

TEST_F(Bodies, FastBallsMeetThinWalls) {
    // o ------80 m/s----->|
    Box({0, 0, 10}, {4, 4, 0.1f});
    SceneObject& ball = Empty({0, 0, 0});
    ball.Add<SphereCollider>()->SetRadius(0.1f);
    RigidBody* body = ball.Add<RigidBody>();
    body->SetUsesGravity(false);
    // At 80 m/s the ball moves 1.6 m in a step, and even at 20 m/s 0.4 m. Ball and wall together
    // are 0.3 m thick, so checking only the end of each step could miss the wall.
    body->SetCollisionDetection(CollisionDetection::Continuous);
    for (const float speed : {20.0f, 47.0f, 80.0f}) {
        body->SetPosition({0, 0, 0});
        body->SetVelocity({0, 0, speed});
        Run(1);
        EXPECT_LT(body->Position().z, 10) << speed;
    }
}

TEST_F(Bodies, ThingsSlideOverGroundMadeOfTriangles) {
    // [ ]-->_____/_____/_____/_____     no seam throws it up, and it sinks into none
    SceneObject& ground = Empty({0, 0, 0});
    std::vector<Vector3> points;
    std::vector<std::uint32_t> triangles;
    for (int x = 0; x < 5; ++x)
        for (int z = 0; z < 5; ++z) {
            // Each square brings its own four points, so neighbours touch along an edge without
            // sharing any index. The 25 squares cover -25 to 225 m in both directions.
            const auto first = static_cast<std::uint32_t>(points.size());
            const float west = static_cast<float>(x) * 50 - 25, south = static_cast<float>(z) * 50 - 25;
            for (const Vector3 corner : {Vector3{0, 0, 0}, Vector3{0, 0, 50}, Vector3{50, 0, 50}, Vector3{50, 0, 0}})
                points.push_back(corner + Vector3{west, 0, south});
            for (const std::uint32_t corner : {0u, 1u, 2u, 0u, 2u, 3u}) triangles.push_back(first + corner);
        }
    auto* mesh = ground.Add<MeshCollider>();
    mesh->SetMesh(points, triangles);
    mesh->SetCutSize(10);
    mesh->SetFriction(0.1f);
    for (int i = 0; i < 12; ++i) {
        // The crate is 0.5 m high and rests with its centre at 0.25; it starts 1 cm above that.
        // The shifted starts make the twelve crates cross the seams at different places.
        RigidBody& crate = Crate({static_cast<float>(i), 0.26f, 0.3f * static_cast<float>(i)}, 20, {0.8f, 0.5f, 0.8f});
        crate.Object().Get<Collider>()->SetFriction(0.1f);
        crate.SetVelocity({5, 0, 15});
        float low = 1, high = 0;
        for (int step = 0; step < 250; ++step) {
            Run(0.02f);
            low = std::min(low, crate.Position().y);
            high = std::max(high, crate.Position().y);
        }
        EXPECT_GT(low, 0.2f) << i;
        EXPECT_LT(high, 0.33f) << i;
        Gone(crate.Object());
    }
}

}  // namespace
}  // namespace engine
