#include <gtest/gtest.h>

#include "engine/base/Owned.h"
#include "engine/loop/FrameLoop.h"
#include "engine/scene/SceneObject.h"
#include "game/common/pools/AsyncPoolFactory.h"
#include "game/common/pools/AsyncPoolStorage.h"
#include "game/common/pools/PoolableGameObject.h"
#include "game/world/streaming/AbstractPoolableChunkChild.h"
#include "game/world/streaming/World.h"
#include "game/world/streaming/WorldChunk.h"
#include "game/world/streaming/WorldConfig.h"
#include "tests/game/common/PoolTest.h"

namespace game {
namespace {

struct WorldTest : testing::Test {
    WorldTest() { Config.lodDistanceThreshold = {60, 120}; }
    void TearDown() override {
        TheWorld.reset();
        FrameLoop::Reset();
    }
    static void Wait(float seconds) {
        for (float time = 0; time < seconds; time += 1 / 60.0f) FrameLoop::Step(1 / 60.0f);
    }
    WorldChunk& Add(ChunkAddress address) {
        const Vector3 middle = WorldChunkUtility::GetPosition(address, Config.ChunkSize()) + Config.ChunkSize() * 0.5f;
        WorldChunk* chunk = WorldChunkUtility::SpawnChunk(address, middle, nullptr);
        chunk->Config = &Config;
        Chunks.emplace_back(chunk);
        return *chunk;
    }
    void Begin() {
        TheWorld = MakeOwned<World>(Chunks, Config);
        TheWorld->Initialize().Forget();
        Anchor = &SceneObject::Create("anchor")->GetTransform();
        TheWorld->SetObserver(Anchor);
    }
    void MoveTo(float x, float seconds) {
        Anchor->SetPosition({x, 25, 25});
        TheWorld->Update().Forget();
        Wait(seconds);
    }

    WorldConfig Config;
    std::vector<Ref<IWorldChunk>> Chunks;
    Owned<World> TheWorld;
    Transform* Anchor = nullptr;
};

//  | near | next |      | far |     levels by distance to the middle: 0 up to 60 m, 1 up to 120 m, 2 beyond
TEST_F(WorldTest, DetailFollowsThePlayer) {
    WorldChunk& near = Add({0, 0, 0});
    WorldChunk& far = Add({4, 0, 0});
    Begin();
    EXPECT_EQ(near.PropsLOD(), 2);
    EXPECT_TRUE(TheWorld->IsFilling());
    MoveTo(25, 0.1f);
    EXPECT_FALSE(TheWorld->IsFilling());
    EXPECT_EQ(near.PropsLOD(), 0);
    EXPECT_EQ(far.PropsLOD(), 2);
    EXPECT_EQ(TheWorld->TryGetChunk({50, 25, 25}), &near) << "its faces belong to it";
    EXPECT_EQ(TheWorld->TryGetChunk({60, 25, 25}), nullptr);

    // A lower level may take its time, and is still applied if the player comes back in between.
    MoveTo(110, 1);
    EXPECT_EQ(near.MissionStandLOD(), 1);
    EXPECT_EQ(near.PropsLOD(), 0);
    std::vector<int> levels;
    near.OnPropsLODUpdated().Add({&near, [&](int level) { levels.push_back(level); }});
    MoveTo(25, 5);
    EXPECT_EQ(levels, (std::vector<int>{1, 0}));
    MoveTo(225, 0.1f);
    EXPECT_EQ(near.PropsLOD(), 2) << "two levels less come at once";
    EXPECT_EQ(far.PropsLOD(), 0);

    TheWorld->SetQuality({1});
    Wait(6);
    EXPECT_EQ(far.PropsLOD(), 1);
    EXPECT_EQ(far.MissionStandLOD(), 0);
}

TEST_F(WorldTest, ASmallStepChecksOnlyTheNeighbours) {
    Config._updateAllChunks = false;
    WorldChunk& near = Add({0, 0, 0});
    WorldChunk& far = Add({6, 0, 0});
    Begin();
    MoveTo(25, 0.2f);
    int asked = 0;
    far.OnMissionStandLODUpdated().Add({&far, [&](int) { ++asked; }});
    MoveTo(60, 0.3f);
    EXPECT_EQ(asked, 0);
    EXPECT_EQ(near.MissionStandLOD(), 0);
    MoveTo(200, 0.3f);
    EXPECT_EQ(asked, 1);
}

struct ChunkChildTest : PoolTest {
    AsyncPoolStorage Pools;
    GameObjectChunkChild* Child = SceneObject::Create("props")->Add<GameObjectChunkChild>();

    void SetUp() override {
        SceneObject& crate = const_cast<SceneObject&>(Template<PoolableGameObject>("Crate")->Object());
        static_cast<IAsyncPoolStorage&>(Pools).Add<PoolableGameObject>(
            AsyncPoolFactory(&Factory, nullptr).CreatePool("Crate", crate, false), "Crate");
        Child->Construct(&Pools);
        for (int i = 0; i < 25; ++i) Put({i, 0, 0}, 0);
        Put({0, 5, 0}, 2);
        Put({0, 5, 0}, 2);  // it is already there
    }
    void Put(Vector3 place, int level) {
        PropsData data;
        data.position = place;
        Child->TryAddTemplate(GameObjectAssetId("Crate"), data, level);
    }
    std::vector<std::size_t> Shown() const {
        std::vector<std::size_t> shown;
        for (const PoolablePropsGroup& group : Child->propsGroupSet) shown.push_back(group.ActiveProps.size());
        return shown;
    }
    using Counts = std::vector<std::size_t>;
};

// levels:  0: all | 1, 2: the large ones | 3: nothing
TEST_F(ChunkChildTest, ShowsWhatBelongsToALevel) {
    Child->SetLODAsync(0).Forget();
    EXPECT_EQ(Shown(), (Counts{10, 0})) << "no more in one frame";
    Frames(1);
    EXPECT_EQ(Shown(), (Counts{20, 0}));
    Frames(1);
    EXPECT_EQ(Shown(), (Counts{25, 1}));
    EXPECT_EQ(Child->propsGroupSet[0].ActiveProps[3] != nullptr, true);
    Child->SetLODAsync(1).Forget();
    Frames(3);
    EXPECT_EQ(Shown(), (Counts{0, 1}));
    Child->SetLODAsync(3).Forget();
    EXPECT_EQ(Shown(), (Counts{0, 0}));
    Child->SetLODAsync(0).Forget();
    Frames(3);
    EXPECT_EQ(Factory.Made, 26) << "the same ones again";
}

TEST_F(ChunkChildTest, GivesEverythingBackWithItsScene) {
    Child->SetLODAsync(0).Forget();
    Frames(1);
    const Ref<IPoolable> crate = Child->propsGroupSet[0].ActiveProps[0];
    Child->Object().Destroy();
    Frames(2);
    ASSERT_TRUE(crate);
    EXPECT_FALSE(dynamic_cast<PoolableGameObject&>(*crate).Object().IsActiveInHierarchy());
}

}  // namespace
}  // namespace game
