#include <gtest/gtest.h>

#include <algorithm>

#include "engine/loop/FrameLoop.h"
#include "game/city/crowd/CityCrowdService.h"
#include "game/city/crowd/CityCrowdSpawner.h"
#include "game/city/crowd/CityCrowdStopAreaStorage.h"
#include "game/common/grid/ISpawnAreaSegment.h"
#include "game/units/body/IUnitBody.h"
#include "tests/game/units/TestUnit.h"

namespace game {
namespace {

/// There is only ground where a segment has a radius.
struct Spawner final : ICityCrowdSpawner {
    IUnit* TrySpawn(const ISpawnAreaSegment& spawnSegment, bool) override {
        const auto& segment = dynamic_cast<const NpcNavmeshSpawnAreaSegment&>(spawnSegment);
        if (segment.Radius == 0) return nullptr;
        Unit* unit = MakeTestUnit(false);
        unit->Body()->Transform()->SetPosition(segment.SquareCenter);
        return unit;
    }
    IUnit* TrySpawn(ICarAI*) override { return nullptr; }
    void Return(IUnit* unit) override { Returned.push_back(unit); }
    std::vector<IUnit*> Returned;
};
std::shared_ptr<ISpawnAreaSegment> Place(float x, float radius) {
    auto segment = std::make_shared<NpcNavmeshSpawnAreaSegment>();
    segment->SquareCenter = {x, 0, 0};
    segment->Radius = radius;
    return segment;
}

struct CityCrowdServiceTest : testing::Test {
    void SetUp() override { Service.Initialize(); }
    void TearDown() override {
        Service.Dispose();
        FrameLoop::Reset();
    }
    IUnit* Spawn(float x) { return Service.TrySpawn(std::array{Place(x, 5)}, false); }

    CityCrowdStopAreaStorage Areas;
    Spawner Makers;
    CityCrowdService Service{&Makers, &Areas};
};

TEST_F(CityCrowdServiceTest, SpawnsAtTheFirstPlaceWithGround) {
    EXPECT_EQ(Service.TrySpawn({}, false), nullptr);
    const IUnit* unit = Service.TrySpawn(std::array{Place(1, 0), Place(2, 0), Place(3, 5), Place(4, 5)}, false);
    ASSERT_NE(unit, nullptr);
    EXPECT_EQ(unit->Body()->Position().x, 3);
    EXPECT_TRUE(unit->IsActive());
}

TEST_F(CityCrowdServiceTest, ANewStopAreaIsCleared) {
    IUnit *inside = Spawn(9.9f), *atTheEdge = Spawn(10), *outside = Spawn(10.1f);
    Areas.AddStopArea(std::make_shared<SphereCrowdStopArea>("Wedding", Vector3{0}, 10.0f));
    EXPECT_EQ(Makers.Returned, (std::vector<IUnit*>{atTheEdge, inside}));
    Makers.Returned.clear();
    Areas.AddStopArea(std::make_shared<SphereCrowdStopArea>("Wedding", Vector3{0}, 20.0f));
    EXPECT_EQ(Makers.Returned, std::vector<IUnit*>{outside});

    Areas.RemoveStopArea("Wedding");
    EXPECT_TRUE(Areas.Contains({15, 0, 0})) << "only the first of that name goes";
    Areas.RemoveStopArea("Wedding");
    EXPECT_FALSE(Areas.Contains({5, 0, 0}));
}

}  // namespace
}  // namespace game
