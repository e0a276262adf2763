#include "game/units/minds/NpcNavmeshUtility.h"

#include <gtest/gtest.h>

#include <span>
#include <string>

#include "engine/storage/Content.h"

namespace game {
namespace {

TEST(NpcNavmeshUtilityTest, TheGutterBelongsToTheRoadway) {
    const std::string ground = Content::Read("navigation/City.nav");
    Navigation::Load(std::as_bytes(std::span(ground)));
    struct Case {
        const char* what;
        Vector3 place;
        bool isOnRoadway;
    };
    for (const Case& each : {Case{"between the lanes of the avenue", {2.5f, 3.42f, -13.3f}, true},
                             Case{"before the kerb of Market Street", {-75.2f, 3.42f, -87.2f}, true},
                             Case{"the same, beside a tub", {-74.2f, 3.42f, -87.2f}, true},
                             Case{"right below the kerb of Park Street", {85.3f, 3.42f, 27.1f}, true},
                             Case{"on the pavement there", {-75.2f, 3.57f, -89.2f}, false},
                             Case{"on the pavement of the avenue", {13, 3.57f, 60}, false}}) {
        EXPECT_EQ(NpcNavmeshUtility::IsOnRoadway(each.place), each.isOnRoadway) << each.what;
    }
    Navigation::Clear();
}

}  // namespace
}  // namespace game
