/*
 * Hits the player in the running game and reads what the blow did to his cash, first during a
 * challenge and then outside one.
 */
#include "game/metagame/core/Resources.h"
#include "game/metagame/entities/Game.h"
#include "game/metagame/money/IResourceModel.h"
#include "game/metagame/progress/IGlobalActivitiesProvider.h"
#include "game/metagame/services/IGameStateStorage.h"
#include "game/units/IUnit.h"
#include "game/units/player/IPlayerProvider.h"
#include "game/units/stats/HealthSystem.h"
#include "tests/game/WholeGameTest.h"

namespace game {
namespace {

struct PlayerDropTest : WholeGameTest {
    // Reads the stored state anew on each call, so a loss written there since the last call is
    // seen.
    static Inventory Purse() { return Game(Query::Game().Resolve<IGameStateStorage>()->Get()).Inventory(); }
    static int CashAfterABlow() {
        Query::Game().Resolve<IPlayerProvider>()->Player()->Health()->Subtract(5);
        // The game needs time to react to the blow before the purse is read.
        Step(2);
        return Purse().Cash().Amount();
    }
};

TEST_F(PlayerDropTest, ABlowCostsCashOnlyInTheStreet) {
    Inventory purse = Purse();
    Query::Game().Resolve<IResourceModel>()->AddResource(purse, Cash(250));
    auto* activities = Query::Game().Resolve<IGlobalActivitiesStorage>();
    activities->SetChallengeState(true);
    // A blow in a challenge costs nothing, so the next one starts from the full 250 and takes 100.
    EXPECT_EQ(CashAfterABlow(), 250);
    activities->SetChallengeState(false);
    EXPECT_EQ(CashAfterABlow(), 150);
}

}  // namespace
}  // namespace game
