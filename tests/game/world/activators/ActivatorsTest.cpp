#include <gtest/gtest.h>

#include "engine/base/Errors.h"
#include "engine/base/Owned.h"
#include "engine/loop/FrameLoop.h"
#include "engine/scene/SceneObject.h"
#include "game/metagame/progress/IGlobalActivitiesProvider.h"
#include "game/world/activators/DistanceAndActivityBasedActivator.h"
#include "game/world/activators/LodBasedActivator.h"

namespace game {
namespace {

struct Activities final : IGlobalActivitiesProvider {
    IReadOnlyReactiveProperty<bool>& IsMissionRunning() override { return Mission; }
    IReadOnlyReactiveProperty<bool>& IsEncounterRunning() override { return Encounter; }
    IReadOnlyReactiveProperty<std::optional<bool>>& IsChallengeRunning() override { return Challenge; }
    IReadOnlyReactiveProperty<bool>& IsFreePlayEventRunning() override { return Event; }
    ReactiveProperty<bool> Mission, Encounter, Event;
    ReactiveProperty<std::optional<bool>> Challenge;
};

TEST(ActivatorsTest, DistanceAndActivity) {
    Activities activities;
    Transform& walker = SceneObject::Create("Walker")->GetTransform();
    auto activator = MakeOwned<DistanceAndActivityBasedActivator>(&activities, Vector3{0}, &walker, 50.0f, 60.0f,
                                                                  GameplayActivityType::Challenge);
    const auto at = [&](float distance) {
        walker.SetPosition({distance, 0, 0});
        FrameLoop::Step(0.1f);
        return activator->IsActive();
    };
    at(70);  // its first frame
    EXPECT_FALSE(at(55));
    EXPECT_TRUE(at(50));
    EXPECT_TRUE(at(59.9f));
    EXPECT_FALSE(at(60));
    EXPECT_TRUE(at(10));
    activities.Challenge.SetValue(true);
    EXPECT_FALSE(activator->IsActive()) << "at once";
    EXPECT_FALSE(at(10));
    activities.Challenge.SetValue(std::nullopt);
    EXPECT_TRUE(at(10));
    activator->Dispose();
    EXPECT_TRUE(at(100)) << "it no longer looks";
    EXPECT_THROW(MakeOwned<DistanceAndActivityBasedActivator>(&activities, Vector3{0}, &walker, 1.0f, 2.0f,
                                                              GameplayActivityType::Outpost),
                 ArgumentOutOfRangeError);
    activator = nullptr;
    FrameLoop::Reset();
}

struct Grid final : ICustomLodGrid {
    void UpdateAnchorPosition(Vector2) override {}
    bool TryRegister(ICustomLodObserver* observer, std::array<int, 2>& cellAddress) override {
        if (observer->Position().x < 0) return false;
        cellAddress = {3, 4};
        observer->SetLod(1);
        ++Registered;
        return true;
    }
    void Unregister(ICustomLodObserver*) override { --Registered; }
    bool TryGetCellIndex(Vector2, std::array<int, 2>&) const override { return true; }
    int Registered = 0;
};

TEST(ActivatorsTest, LevelOfDetail) {
    Grid grid;
    std::vector<std::pair<int, int>> asked;
    const auto isNear = [&asked](int lod, int previous) {
        asked.emplace_back(lod, previous);
        return lod < 2;
    };
    auto near = MakeOwned<LodBasedActivator>(Vector3{5, 0, 0}, &grid, isNear);
    EXPECT_TRUE(near->IsActive());
    near->SetLod(1);
    near->SetLod(2);
    EXPECT_FALSE(near->IsActive());
    EXPECT_EQ(asked, (std::vector<std::pair<int, int>>{{1, -1}, {2, 1}}));
    auto outside = MakeOwned<LodBasedActivator>(Vector3{-5, 0, 0}, &grid, isNear);
    EXPECT_FALSE(outside->IsAddressExist());
    near->Dispose();
    outside->Dispose();
    EXPECT_EQ(grid.Registered, 0);
}

}  // namespace
}  // namespace game
