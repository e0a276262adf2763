/*
 * Checks how the offer to revive the hero pauses the game and lets it go on. Ask starts the
 * service and returns its task after 3 s, so that each test decides how it ends: through the
 * popup's retry or by cancelling.
 */
#include "engine/loop/Clock.h"
#include "game/activities/revival/IReviveCharacterService.h"
#include "game/ui/binding/IWindowProvider.h"
#include "game/ui/popups/missionStatus/MissionStatusViewModels.h"
#include "tests/game/WholeGameTest.h"

namespace game {
namespace {

struct ReviveTest : WholeGameTest {
    /// Calls the service like a mission does when the hero dies.
    Task<bool> Ask(CancellationToken token = {}) {
        auto answer = Query::Game().Resolve<IReviveCharacterService>()->TryRespawnAsync(token);
        Step(60 * 3);
        EXPECT_EQ(Clock::TimeScale(), 1) << "the death can be seen first";
        return answer;
    }
    static RespawnViewModel& Popup() {
        return *Query::Game().Resolve<IWindowProvider>()->GetPopup<RespawnViewModel>(true);
    }
};

TEST_F(ReviveTest, TheGameIsPausedUntilThePlayerHasChosen) {
    auto answer = Ask();
    // The pause has to come between 3 and 4 s after the call.
    Step(60);
    EXPECT_EQ(Clock::TimeScale(), 0);
    Popup().Retry.Execute();
    Step(3);
    EXPECT_EQ(Clock::TimeScale(), 1);
    EXPECT_TRUE(answer.Result()) << "the hero lives: he goes on";
}

TEST_F(ReviveTest, AnEndedMissionStopsAsking) {
    CancellationSource mission;
    auto answer = Ask(mission.Token());
    mission.Cancel();
    // Runs on to 5 s, beyond the 4 s at which the other test finds the game paused, so a late
    // pause would be seen.
    Step(120);
    EXPECT_EQ(answer.GetState(), TaskState::Cancelled);
    EXPECT_EQ(Clock::TimeScale(), 1);
}

}  // namespace
}  // namespace game
