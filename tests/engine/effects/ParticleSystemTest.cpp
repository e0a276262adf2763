#include "engine/effects/ParticleSystem.h"

#include <gtest/gtest.h>

#include "engine/base/Geometry.h"
#include "engine/effects/TrailRenderer.h"
#include "engine/loop/Clock.h"
#include "engine/loop/FrameLoop.h"
#include "engine/scene/SceneObject.h"

namespace particle_system_test {

using namespace engine;

struct ParticleSystemTest : testing::Test {
    ParticleSystemTest() {
        FrameLoop::Reset();
        Effect = SceneObject::Create("effect", nullptr, false);
    }
    ~ParticleSystemTest() override {
        Effect->Destroy();
        FrameLoop::Reset();
    }
    ParticleSystem& Puff(SceneObject& on) {
        auto& system = *on.Add<ParticleSystem>();
        system.EmissionRate = 0;
        system.Bursts = {{0, {5, 5}}, {0.5f, {3, 3}}};
        system.StartLifetime = {0.7f, 0.7f};
        return system;
    }
    static void Frames(int count) {
        for (int i = 0; i < count; ++i) FrameLoop::Step(1 / 60.0f);
    }
    SceneObject* Effect;
};

// A pooled effect is only switched on and off:   5 .... +3 .. -5 ...... -3   off, on: 5
TEST_F(ParticleSystemTest, StartsAfreshWhenItsObjectIsSwitchedOn) {
    ParticleSystem& system = Puff(*Effect);
    for (int use = 0; use < 2; ++use) {
        Effect->SetActive(true);
        Frames(1);
        EXPECT_EQ(system.Particles().size(), 5u);
        Frames(31);
        EXPECT_EQ(system.Particles().size(), 8u);
        Frames(15);
        EXPECT_EQ(system.Particles().size(), 3u);
        EXPECT_NEAR(system.Particles()[0].RemainingLifetime, 0.7f - 16 / 60.0f, 0.02f);
        Effect->SetActive(false);
        EXPECT_TRUE(system.Particles().empty());
    }
}

TEST_F(ParticleSystemTest, EmitsAtItsRateAndPausesWithTheGame) {
    auto& system = *Effect->Add<ParticleSystem>();
    system.EmissionRate = 90;
    system.StartLifetime = {100, 100};
    system.MaxCount = 150;
    system.Loops = true;
    system.SetForcedOff(true);  // drawn by something else
    Effect->SetActive(true);
    Frames(60);
    EXPECT_NEAR(static_cast<double>(system.Particles().size()), 90, 1);
    Clock::SetTimeScale(0);
    Frames(30);
    EXPECT_NEAR(static_cast<double>(system.Particles().size()), 90, 1);
    Clock::SetTimeScale(1);
    Frames(90);
    EXPECT_EQ(system.Particles().size(), 150u);
}

// Particles emitted by hand appear at the given place in the system's own space, and the emitter then leaves them
// behind.
TEST_F(ParticleSystemTest, SpacesAreKept) {
    ParticleSystem& local = Puff(*Effect);
    ParticleSystem& world = Puff(*Effect);
    for (ParticleSystem* system : {&local, &world}) {
        system->Bursts.clear();
        system->StartSpeed = {0, 0};
    }
    world.Space = ParticleSpace::World;
    Effect->GetTransform().SetPosition({10, 0, 0});
    Effect->GetTransform().SetRotation(FromEuler({0, 90, 0}));
    Effect->SetActive(true);
    ParticleStart start;
    start.Position = Vector3{0, 0, 1};
    start.Velocity = Vector3{0, 0, 6};
    start.Lifetime = 9;
    local.Emit(start);
    world.Emit(start);
    Effect->GetTransform().SetPosition({20, 0, 0});
    Frames(10);
    EXPECT_LT(Distance(local.SpaceToWorld(local.Particles()[0].Position), Vector3{22, 0, 0}), 1e-3f);
    EXPECT_LT(Distance(world.SpaceToWorld(world.Particles()[0].Position), Vector3{0, 0, 2}), 1e-3f);
}

TEST_F(ParticleSystemTest, TrailsStayWhereTheyWereDrawn) {
    auto& trail = *Effect->Add<TrailRenderer>();
    trail.Lifetime = 0.5f;
    trail.PointDistance = 0.2f;
    Effect->SetActive(true);
    for (int i = 0; i < 30; ++i) {
        Effect->GetTransform().SetPosition({static_cast<float>(i) * 0.1f, 0, 0});
        Frames(1);
    }
    EXPECT_NEAR(static_cast<double>(trail.PointCount()), 15, 2);
    EXPECT_LT(trail.WorldBounds().Min.x, 0);
    Frames(40);  // stands still
    EXPECT_LE(trail.PointCount(), 2u);
    trail.Clear();
    EXPECT_EQ(trail.PointCount(), 0u);
}

// 0 1
// 2 3
TEST(ParticleSheetTest, ShowsItsTilesInTurn) {
    ParticleSheet sheet{.IsOn = true, .TilesX = 2, .TilesY = 2};
    EXPECT_EQ(sheet.TileAt(0.6f), 2);
    sheet.Cycles = 2;
    EXPECT_EQ(sheet.TileAt(0.6f), 0);
    sheet.IsOneRow = true;
    sheet.Row = 1;
    EXPECT_EQ(sheet.TileAt(0.3f), 3);
}

}  // namespace particle_system_test
