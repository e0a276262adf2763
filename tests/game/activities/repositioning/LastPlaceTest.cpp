#include "engine/program/Application.h"
#include "game/activities/safehouse/ISafeHouseService.h"
#include "game/metagame/progress/IGlobalActivitiesProvider.h"
#include "game/units/IUnit.h"
#include "game/units/UnitUtils.h"
#include "game/units/player/IPlayerProvider.h"
#include "tests/game/WholeGameTest.h"

namespace game {
namespace {

struct LastPlaceTest : WholeGameTest {
    static IUnit& Player() { return *Query::Game().Resolve<IPlayerProvider>()->Player(); }
    static ILastPlaceProvider& Places() { return *Query::Game().Resolve<ILastPlaceProvider>(); }
    /// The hero goes there, and the player quits.
    static void QuitAt(float x) {
        UnitUtils::TeleportTo(&Player(), {x, 0, 8}, Quaternion{1, 0, 0, 0});
        Application::OnFocusChanged()(false);
    }
    static float X() { return Places().LastPlace().value_or(Vector3{0}).x; }
};

TEST_F(LastPlaceTest, IsWhereThePlayerQuitOrStartedTheChallenge) {
    QuitAt(12.5f);
    EXPECT_FLOAT_EQ(X(), 12.5f);
    Query::Game().Resolve<IGlobalActivitiesStorage>()->SetChallengeState(true);
    QuitAt(30);
    EXPECT_FLOAT_EQ(X(), 12.5f) << "the challenge's course may be far away";
}

// Beginning a mission again ends his stay at home first, then brings him back behind a black screen.
TEST_F(LastPlaceTest, HeIsAwayUntilHeIsBroughtBack) {
    auto* home = Query::Game().Resolve<ISafeHouseStatusStorage>();
    home->SetInSafeHouse(true);
    Step(1);
    Player().SetIsActive(false);
    home->SetInSafeHouse(false);
    Step(2);
    EXPECT_TRUE(Places().IsAway());
    Player().SetIsActive(true);
    Step(1);
    EXPECT_FALSE(Places().IsAway());
}

}  // namespace
}  // namespace game
