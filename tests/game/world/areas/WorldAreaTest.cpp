/*
 * Tests three lookups: the world area at a point, the outpost area of an id, and the closest
 * respawn place. Areas are built from template text and found through their storages without the
 * tests registering them, while respawn places are added by hand. Destroying an object or
 * resetting the frame loop has to empty the area lookups again, and the two tests with scene
 * objects end on such a reset.
 */
#include <gtest/gtest.h>

#include "engine/loop/FrameLoop.h"
#include "engine/scene/Templates.h"
#include "game/activities/outposts/OutpostArea.h"
#include "game/activities/revival/PlayerRespawnPositionStorage.h"
#include "game/common/Ids.h"
#include "game/world/areas/WorldAreaStorage.h"

namespace {

using namespace game;

SceneObject* Make(const std::string& text) {
    std::vector<bool> active;
    SceneObject* made = Templates::Read(text, "test", active).at(0);
    // An OutpostArea is inactive again when this returns, which is why its test can expect a
    // hidden camp.
    made->SetActive(true);
    return made;
}

TEST(WorldAreaTest, FindsTheAreaOfAPlace) {
    //  0    Docks   10
    //  [----[=======]--------]
    //       5     Walkable   20
    const auto area = [](const char* id, int centre, int size) {
        return Make(R"({"name": "Area", "position": [)" + std::to_string(centre) +
                    R"(, 0, 0], "components": [{"$type": "BoxCollider", "IsTrigger": true, "Size": [)" +
                    std::to_string(size) + R"(, 10, 10]}, {"$type": "BoxWorldArea", "Id": ")" + id + "\"}]}");
    };
    SceneObject* docks = area("Docks", 5, 10);
    // Centre 13 and size 14 make it reach from 6 to 20, so x = 10 lies in both areas and x = 5 in
    // Docks alone. Both boxes are 10 high, from -5 to 5.
    area("Walkable", 13, 14);
    WorldAreaStorage storage;
    const WorldAreaId walkable("Walkable");
    EXPECT_EQ(storage.TryGetArea({10, 5, 0})->Id(), WorldAreaId("Docks"));  // its edges belong to it
    EXPECT_TRUE(storage.IsInsideArea({10, 0, 0}, walkable));
    EXPECT_FALSE(storage.IsInsideArea({5, 0, 0}, walkable));
    EXPECT_EQ(storage.TryGetArea({5, 6, 0}), nullptr);
    docks->DestroyNow();
    EXPECT_EQ(storage.TryGetArea({10, 5, 0})->Id(), walkable);
    FrameLoop::Reset();
    EXPECT_EQ(storage.TryGetArea({10, 5, 0}), nullptr);
}

TEST(OutpostAreaTest, IsHiddenUntilItsOutpostShowsIt) {
    SceneObject* camp = Make(R"({"name": "Camp", "components": [{"$type": "OutpostArea", "Id": "Mill"}]})");
    EXPECT_FALSE(camp->IsActive());
    // Found although its object is inactive: the outpost needs the hidden area in order to show
    // it.
    IOutpostArea* area = OutpostAreaStorage::Get(OutpostId("Mill"));
    ASSERT_NE(area, nullptr);
    area->SetActive(true);
    EXPECT_TRUE(camp->IsActiveInHierarchy());
    EXPECT_EQ(OutpostAreaStorage::Get(OutpostId("Docks")), nullptr);
    FrameLoop::Reset();
    EXPECT_EQ(OutpostAreaStorage::Get(OutpostId("Mill")), nullptr);
}

TEST(PlayerRespawnPositionStorageTest, GivesTheClosestPlace) {
    PlayerRespawnPositionStorage storage;
    Vector3 position{9};
    Quaternion rotation{0, 1, 0, 0};
    EXPECT_FALSE(storage.TryGetClosest({0, 0, 0}, position, rotation));
    // A failed search still writes its outputs: the 9 put in before is now 0.
    EXPECT_EQ(position, Vector3{0});
    const Quaternion turned{0, 0, 1, 0};
    storage.AddRespawn({5, 0, 0}, turned);
    storage.AddRespawn({5, 0, 0}, {1, 0, 0, 0});  // already known
    storage.AddRespawn({-4, 0, 0}, {1, 0, 0, 0});
    EXPECT_TRUE(storage.TryGetClosest({1, 0, 0}, position, rotation));
    // From x = 1 it is 4 to x = 5 and 5 to x = -4. The rotation is that of the first add, so
    // adding a known place again does not overwrite it.
    EXPECT_EQ(position, Vector3(5, 0, 0));
    EXPECT_EQ(rotation, turned);
    storage.RemoveRespawn({5, 0, 0});
    EXPECT_TRUE(storage.TryGetClosest({1, 0, 0}, position, rotation));
    // One removal was enough, as the second add at x = 5 left no second entry.
    EXPECT_EQ(position, Vector3(-4, 0, 0));

    storage.KeepForLoser({-4, 0, 0});
    EXPECT_TRUE(storage.HasSpawnPoint()) << "he has not come back yet";
    // Forgetting him takes the kept place along, and no other was left in the storage.
    storage.ForgetLoser();
    EXPECT_FALSE(storage.HasSpawnPoint());
}

}  // namespace
