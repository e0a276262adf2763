#include <fstream>

#include "game/metagame/services/IGameStateStorage.h"
#include "game/metagame/state/GameState.h"
#include "tests/game/WholeGameTest.h"

namespace game {
namespace {

/// Starts with a saved game written by an earlier build, which kept the last place among the counters.
struct OlderSaveTest : WholeGameTest {
    void SetUp() override {
        std::string save;
        std::ifstream("tests/game/start/saves/ThreeMissionsDone.txt") >> save;
        Preferences::Open(File.string());
        Preferences::SetEncodedText("GameState_earlier", save);
        Preferences::Close();
        WholeGameTest::SetUp();
    }
};

TEST_F(OlderSaveTest, GoesOnAtTheLastPlace) {
    const GameState& state = *Query::Game().Resolve<IGameStateStorage>()->Get();
    EXPECT_EQ(state.MissionChainSetProgress.MissionChainSetProgress.at(0)->CompletedMissionsAmount, 3);
    EXPECT_EQ(state.Inventory.SafeCash.Amount(), 800);
    EXPECT_EQ(Query::Game().Resolve<ILastPlaceProvider>()->LastPlace(), (Vector3{111, 0, 4}));
    EXPECT_TRUE(state.InternalStats.Data.IsEmpty());
}

}  // namespace
}  // namespace game
