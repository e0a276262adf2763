#include <gtest/gtest.h>

#include <algorithm>

#include "engine/base/Errors.h"
#include "engine/base/Geometry.h"
#include "engine/loop/FrameLoop.h"
#include "game/city/crowd/ICityCrowdService.h"
#include "game/city/population/DynamicObjectGroups.h"
#include "game/city/population/DynamicObjectsService.h"
#include "game/common/grid/ISpawnAreaSegment.h"
#include "game/common/time/IDayNightCycle.h"
#include "game/metagame/configuration/data/DynamicObjectsConfig.h"
#include "game/metagame/core/PerformanceSettingsData.h"
#include "game/units/body/IUnitBody.h"
#include "game/world/grid/SceneGrid.h"
#include "game/world/grid/SceneGridService.h"
#include "tests/game/units/TestUnit.h"
#include "tests/game/world/grid/TestGrid.h"

namespace game {
namespace {

struct Hero final : ISceneGridObserver {
    bool IsActive() const override { return true; }
    Vector3 Position() const override { return At; }
    Vector3 At{1010, 0, 1010};
};
struct Day final : IDayNightCycle {
    IReadOnlyReactiveProperty<float>& NormalizedTime() override { return Time; }
    float TimeScale() const override { return 1; }
    void SetTimeScale(float) override {}
    void SetNormalizedTime(float) override {}
    ReactiveProperty<float> Time{0.5f};
};
/// People who stay where they appear, and wait in a pool. Every third one fails to appear, which mustn't stop the
/// others.
struct Crowd final : ICityCrowdService {
    IUnit* TrySpawn(std::span<const std::shared_ptr<ISpawnAreaSegment>> segments, bool) override {
        if (++Attempts % 3 == 0) throw InvalidOperationError("Nobody fits here");
        Unit* unit = Pool.empty() ? MakeTestUnit(false) : Pool.back();
        if (!Pool.empty()) Pool.pop_back();
        const auto& segment = dynamic_cast<const NpcNavmeshSpawnAreaSegment&>(*segments.front());
        unit->Body()->Transform()->SetPosition(segment.SquareCenter);
        unit->Object().SetActive(true);
        Out.push_back(unit);
        return unit;
    }
    IUnit* TrySpawnDriver(ICarAI*) override { return nullptr; }
    void Insert(IUnit* unit) override { Out.push_back(dynamic_cast<Unit*>(unit)); }
    void Release(IUnit* unit) override { std::erase(Out, unit); }
    void Remove(IUnit* unit) override {
        if (std::erase(Out, unit) == 0) return;
        auto* known = dynamic_cast<Unit*>(unit);
        known->Object().SetActive(false);
        Pool.push_back(known);
    }
    std::vector<Unit*> Out, Pool;
    int Attempts = 0;
};
struct Factory final : IDynamicObjectsGroupFactory {
    std::shared_ptr<IDynamicObjectsGroup> InstantiateGroup(DynamicObjectGroupConfig& config) override {
        Group = MakeShared<NpcDynamicObjectGroup>(&Service, &config, Grid, &Clock);
        return Group;
    }
    Crowd Service;
    Day Clock;
    IGridCellProvider* Grid = nullptr;
    std::shared_ptr<NpcDynamicObjectGroup> Group;
};

class DynamicObjectsTest : public testing::Test {
protected:
    void SetUp() override {
        for (int x = 0; x < 100; ++x) {
            for (int z = 0; z < 100; ++z) {
                auto place = std::make_shared<NpcNavmeshSpawnAreaSegment>();
                const Vector2 centre = _grid.GetCell(x, z)->Position();
                place->SquareCenter = {centre.x, 0, centre.y};
                _grid.GetCell(x, z)->AddSpawnSegment(SceneGridUtility::NpcDynamicObjectGroup, place);
            }
        }
        DynamicObjectGroupConfig people;
        people.Id = SceneGridUtility::NpcDynamicObjectGroup;
        people.TrafficLoadByTimeOfDays = {{0, 6, 0.25f}};
        people.DelayBeforeRemove = 3;
        people.MaxObjectsAmount = 14;
        people.PreferredObjectsAmount = 10;
        people.MaxObjectsOnCell = 2;
        people.SpawnTickRate = 0.1f;
        _config.Groups = {people};
        _settings.Data.ActivateCellDistance = 85;
        _settings.Data.DynamicObjectConfig = &_config;
        _factory.Grid = &_cells;
        _cells.SetObserver(&_hero);
        _cells.SetActive(true);
        _cells.SetGrid(&_grid);
        _service = MakeOwned<DynamicObjectsService>(&_cells, &_settings, &_factory);
        _service->Initialize();
    }
    void TearDown() override {
        _service->Dispose();
        _service = nullptr;
        _factory.Group = nullptr;
        FrameLoop::Reset();
    }
    void Play(float seconds) {
        for (float time = 0; time < seconds; time += 0.05f) {
            _cells.Tick();
            FrameLoop::Step(0.05f);
        }
    }
    float DistanceOf(const Unit* unit) { return Distance(unit->Body()->Position(), _hero.At); }
    NpcDynamicObjectGroup& Group() { return *_factory.Group; }
    std::vector<Unit*>& People() { return _factory.Service.Out; }

    SceneGrid _grid{{0, 0}, 100, 100, 20, 100};
    DynamicObjectsConfig _config;
    TestPerformance _settings;
    TestGridSettings _gridSettings;
    Hero _hero;
    Factory _factory;
    SceneGridService _cells{&_settings, &_gridSettings};
    Owned<DynamicObjectsService> _service;
};

TEST_F(DynamicObjectsTest, AppearAtTheEdgeAndVanishBehindTheHero) {
    Play(3);
    ASSERT_EQ(People().size(), 10u);
    for (const Unit* unit : People()) EXPECT_GT(DistanceOf(unit), 60);

    _hero.At.x += 400;
    Play(1);
    EXPECT_GT(People().size(), 10u) << "those who were left behind are still there for a while";
    EXPECT_LE(People().size(), 14u);
    Play(4);
    EXPECT_EQ(People().size(), 10u);
    for (const Unit* unit : People()) EXPECT_LT(DistanceOf(unit), 90);
    EXPECT_EQ(Group().EnabledObjectsCount(), 10);
    EXPECT_EQ(Group().ActiveObjectsInActiveArea(), 10);

    _service->Clear();
    EXPECT_TRUE(People().empty());
    EXPECT_EQ(Group().EnabledObjectsCount(), 0);
    EXPECT_EQ(Group().ActiveObjectsInActiveArea(), 0);
}

TEST_F(DynamicObjectsTest, AQualityLevelWithoutAGroupLeavesItAsItWas) {
    DynamicObjectsConfig none;
    _settings.Data.DynamicObjectConfig = &none;
    _settings.Updated(_settings.Data);
    Play(3);
    EXPECT_EQ(People().size(), 10u);
}

TEST_F(DynamicObjectsTest, StayWhenTheHeroComesBackInTime) {
    Play(3);
    const std::vector<Unit*> first = People();
    _service->GetGroupConfig(SceneGridUtility::NpcDynamicObjectGroup)->PreferredObjectsAmount = 0;  // no new ones
    for (int i = 0; i < 3; ++i) {
        _hero.At.x += 400;
        Play(2);
        _hero.At.x -= 400;
        Play(0.5f);
    }
    EXPECT_EQ(People(), first);
}

TEST_F(DynamicObjectsTest, AreFewerAtNight) {
    _factory.Clock.Time.SetValue(3 / 24.0f);
    Play(3);
    EXPECT_EQ(People().size(), 2u) << "2.5 is rounded to the even number";
}

TEST_F(DynamicObjectsTest, ThoseOutOfPlayAreReplaced) {
    Play(3);
    Unit* gone = People().front();
    gone->Object().SetActive(false);
    Play(0.05f);
    EXPECT_EQ(std::count(People().begin(), People().end(), gone), 0);
    Play(1);
    EXPECT_EQ(People().size(), 10u);
}

TEST_F(DynamicObjectsTest, AnyoneReusedInTheSameFrameStaysWithHisNewOwner) {
    Play(3);
    Unit* taken = People().front();
    taken->Object().SetActive(false);
    taken->Object().SetActive(true);
    Play(1);
    EXPECT_TRUE(taken->Object().IsActive());
}

TEST_F(DynamicObjectsTest, AcceptsAndReleasesPeople) {
    Play(3);
    Unit* near = MakeTestUnit(false);
    near->Object().SetActive(true);
    near->Body()->Transform()->SetPosition(_hero.At);
    EXPECT_TRUE(Group().TryInsert(near));
    EXPECT_EQ(Group().ActiveObjectsInActiveArea(), 11);

    Unit* far = MakeTestUnit(false);
    far->Object().SetActive(true);
    far->Body()->Transform()->SetPosition({1410, 0, 1010});
    EXPECT_FALSE(Group().TryInsert(far));
    EXPECT_FALSE(far->Object().IsActive());
    EXPECT_EQ(Group().EnabledObjectsCount(), 11);
    _grid.GetCell(70, 50)->SetState(GridCellState::Active);
    EXPECT_EQ(Group().ActiveObjectsInActiveArea(), 11) << "nobody stands there";

    const auto handle =
        std::find_if(Group().Npc().begin(), Group().Npc().end(), [&](const auto& each) { return each.second == near; });
    Group().ForceExclude(handle->first);
    EXPECT_TRUE(near->Object().IsActive());
    EXPECT_EQ(Group().EnabledObjectsCount(), 10);
    EXPECT_EQ(Group().ActiveObjectsInActiveArea(), 10);
}

}  // namespace
}  // namespace game
