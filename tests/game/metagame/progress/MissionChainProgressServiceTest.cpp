/*
 * Takes mission chains through accepting, spawning, stages, failure and completion, and checks the
 * counters along the way. A mission is accepted first, then spawned for each attempt; stages count
 * up within it, and completion ends the acceptance and moves the chain on. Failing keeps the
 * completed stages, so the next attempt continues from there. Steps that come too early throw
 * without saving or granting.
 */
#include "game/metagame/progress/MissionChainProgressService.h"

#include <gtest/gtest.h>

#include "game/metagame/progress/MissionChainProgress.h"
#include "tests/game/fakes/MemoryGameStateStorage.h"
#include "tests/game/metagame/GrantRecorder.h"

namespace game {
namespace {

struct MissionChainProgressServiceTest : testing::Test {
    // completed missions, stages, attempts of the stage, attempts of the mission
    std::vector<int> Now() {
        MissionChainProgress now = Missions.GetAcceptedMissionProgress();
        return {now.CompletedMissionsAmount, now.StagesComplete, now.StageAttempts, now.Attempts};
    }
    // Returns an empty text when nothing was thrown. Exceptions of other types pass through and
    // fail the test.
    std::string ErrorOf(const std::function<void()>& call) {
        try {
            call();
        } catch (const Error& error) {
            return error.what();
        }
        return "";
    }

    MemoryGameStateStorage Storage;
    GrantRecorder Content;
    MissionChainProgressService Missions{&Storage, &Content};
    MissionChainId Story{"Story"}, Cats{"Cats"};
};

TEST_F(MissionChainProgressServiceTest, ContinuesAfterFailuresAndRestarts) {
    using Numbers = std::vector<int>;
    EXPECT_FALSE(Missions.HasAcceptedMission());
    Missions.AcceptMission(Story);
    Missions.AcceptMission(Story);  // not started yet, so it may be accepted again
    EXPECT_EQ(Storage.State->MissionChainSetProgress.MissionChainSetProgress.size(), 1u);

    Missions.SpawnMission();
    Missions.StartStage();
    Missions.CompleteStage();
    Missions.StartStage();
    // Taken by value while one stage is complete, and compared further down after another stage
    // has been finished.
    MissionChainProgress before = Missions.GetAcceptedMissionProgress();
    Missions.FailMission();
    Storage.Restart();
    EXPECT_TRUE(Missions.HasAcceptedMission());
    // One stage was completed and the next one started once, in the first attempt of the mission.
    // Failing changes none of these numbers.
    EXPECT_EQ(Now(), (Numbers{0, 1, 1, 1}));
    Missions.SpawnMission();
    Missions.StartStage();
    EXPECT_EQ(Now(), (Numbers{0, 1, 2, 2}));  // the same stage, for the second time
    Missions.CompleteStage();
    EXPECT_EQ(before.StagesComplete, 1);  // a snapshot
    // The two null contents make the recorded grant end in 2.
    Missions.CompleteMission({nullptr, nullptr});
    EXPECT_EQ(Content.Grants, std::vector<std::string>{"CompleteMission 2"});

    Storage.Restart();
    EXPECT_FALSE(Missions.HasAcceptedMission());
    EXPECT_EQ(Missions.GetChainProgress(Story).CompletedMissionsAmount, 1);
    Missions.AcceptMission(Story);
    // The completed mission stays counted, while stages and both kinds of attempts begin at zero
    // again.
    EXPECT_EQ(Now(), (Numbers{1, 0, 0, 0}));  // its next mission
    Missions.SpawnMission();
    Missions.CompleteMission({});
    Missions.AcceptMission(Cats);
    // Completed without being spawned: being accepted is enough.
    Missions.CompleteMission({});
    // Summed over the chains: two missions of `Story` and one of `Cats`.
    EXPECT_EQ(Missions.GetCompletedMissionAmount(), 3);
}

TEST_F(MissionChainProgressServiceTest, RejectsStepsOutOfTurn) {
    // No chain is accepted, so the id in the message is empty.
    EXPECT_EQ(ErrorOf([&] { Missions.GetAcceptedMissionProgress(); }), "Chain with id () not found!");
    EXPECT_EQ(ErrorOf([&] { Missions.GetChainProgress(Cats); }), "Chain with id (Cats) not found!");
    EXPECT_FALSE(Missions.HasProgress(Cats));
    // These four share a signature, so one loop of member pointers covers them. Completing a
    // mission takes contents and is checked separately.
    for (auto step : {&MissionChainProgressService::SpawnMission, &MissionChainProgressService::StartStage,
                      &MissionChainProgressService::CompleteStage, &MissionChainProgressService::FailMission}) {
        EXPECT_THROW((Missions.*step)(), Error);
    }
    EXPECT_THROW(Missions.CompleteMission({nullptr}), Error);
    // The refusal comes before the contents are handed out; otherwise a reward could be collected
    // without a mission.
    EXPECT_TRUE(Content.Grants.empty());
    EXPECT_EQ(Storage.Saves, 0);

    Missions.AcceptMission(Story);
    Missions.SpawnMission();
    Missions.CompleteStage();
    // Once spawned, the mission is in progress and its chain can't be accepted again. The stage
    // completed above must survive the refused call.
    EXPECT_EQ(ErrorOf([&] { Missions.AcceptMission(Story); }),
              "Can't accept mission for (Story) chain, where previous mission in progress.");
    EXPECT_EQ(Missions.GetAcceptedMissionProgress().StagesComplete, 1);
}

}  // namespace
}  // namespace game
