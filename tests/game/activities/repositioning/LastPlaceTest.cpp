#include "engine/program/Application.h"
#include "game/metagame/progress/IGlobalActivitiesProvider.h"
#include "game/units/UnitUtils.h"
#include "game/units/player/IPlayerProvider.h"
#include "tests/game/WholeGameTest.h"

namespace game {
namespace {

struct LastPlaceTest : WholeGameTest {
    /// The hero goes there, and the player quits.
    static void QuitAt(float x) {
        UnitUtils::TeleportTo(Query::Game().Resolve<IPlayerProvider>()->Player(), {x, 0, 8}, Quaternion{1, 0, 0, 0});
        Application::OnFocusChanged()(false);
    }
    static float X() { return Query::Game().Resolve<ILastPlaceProvider>()->LastPlace().x; }
};

TEST_F(LastPlaceTest, IsWhereThePlayerQuitOrStartedTheChallenge) {
    QuitAt(12);
    EXPECT_FLOAT_EQ(X(), 12);
    Query::Game().Resolve<IGlobalActivitiesStorage>()->SetChallengeState(true);
    QuitAt(30);
    EXPECT_FLOAT_EQ(X(), 12) << "the challenge's course may be far away";
}

}  // namespace
}  // namespace game
