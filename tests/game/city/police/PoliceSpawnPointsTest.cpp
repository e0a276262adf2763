#include "game/city/police/PoliceSpawnPoints.h"

#include <gtest/gtest.h>

#include <glm/geometric.hpp>

#include "engine/loop/FrameLoop.h"
#include "engine/physics/BoxCollider.h"
#include "engine/scene/Layers.h"
#include "engine/scene/SceneObject.h"
#include "game/city/police/PoliceSystemConfig.h"

namespace game {
namespace {

/// The player looks along z, so his back is towards -z.
struct PoliceSpawnPointsTest : testing::Test {
    PoliceSpawnPointsTest() {
        Config.spawnConfig.spawnRange = {50, 50};
        Config.spawnConfig.angleOffsetWithWeights = {{0, 1}};
    }
    void TearDown() override { FrameLoop::Reset(); }
    void BuildWall(float distance) {
        SceneObject* wall = SceneObject::Create("Wall");
        wall->SetLayer(static_cast<int>(Layer::Environment));
        wall->Add<BoxCollider>()->SetSize({30, 30, 1});
        wall->GetTransform().SetPosition({0, 0, -distance - 0.5f});
    }
    std::vector<Vector3> Find(int points) {
        std::vector<Vector3> places;
        PoliceSpawnPositionUtility::FillAvailableUnitsSpawnPoints(places, {0, 0, 0}, {0, 0, -1}, 1.8f, points, Config,
                                                                  1u << static_cast<int>(Layer::Environment));
        return places;
    }
    PoliceSystemConfig Config;
};

TEST_F(PoliceSpawnPointsTest, AreBehindThePlayerAndInFrontOfObstacles) {
    ASSERT_EQ(Find(1).size(), 1u);
    EXPECT_LT(glm::distance(Find(1)[0], Vector3(0, 0.1f, -46.4f)), 0.01f);
    BuildWall(20);  // a single obstacle is ignored
    EXPECT_NEAR(Find(1)[0].z, -46.4f, 0.01f);
    BuildWall(30);
    EXPECT_NEAR(Find(1)[0].z, -(30 - 10.8f + 7.2f), 0.25f);
}

TEST_F(PoliceSpawnPointsTest, AreNeverMoreThanTheDirections) {
    EXPECT_EQ(Find(3).size(), 3u);  // it goes through the directions twice
    EXPECT_EQ(Find(5).size(), 3u);
    EXPECT_TRUE(Find(0).empty());
}

}  // namespace
}  // namespace game
