/*
 * Runs the progress services for challenges, outposts, tutorials, missions, encounters and free
 * play events against a save kept in memory. A typical test performs some steps, restarts the
 * storage and checks what is still known, which separates saved progress from what an object
 * merely remembers. Granted rewards go to a recorder that can be told to fail. The last test adds
 * up the completions of several services through one stats provider.
 */
#include <gtest/gtest.h>

#include "game/activities/outposts/OutpostConfigurations.h"
#include "game/common/time/ITimeService.h"
#include "game/metagame/core/Contents.h"
#include "game/metagame/entities/ISignalObserver.h"
#include "game/metagame/entities/MetagameSignals.h"
#include "game/metagame/progress/ActivityStatsProvider.h"
#include "game/metagame/progress/ChallengeProgressService.h"
#include "game/metagame/progress/EncounterProgressService.h"
#include "game/metagame/progress/FreePlayEventsProgressService.h"
#include "game/metagame/progress/MissionChainProgressService.h"
#include "game/metagame/progress/Outpost.h"
#include "game/metagame/progress/OutpostProgressService.h"
#include "game/metagame/progress/TutorialProgressService.h"
#include "tests/game/fakes/MemoryGameStateStorage.h"
#include "tests/game/metagame/GrantRecorder.h"

namespace game {
namespace {

// A clock that moves when a test sets it, which makes completion times exact.
struct Playtime final : ITimeService {
    double GlobalPlaytime() const override { return Seconds; }
    int UnscaledSessionPlaytime() const override { return 0; }
    double Seconds = 0;
};

struct ActivityProgressTest : testing::Test {
    ActivityProgressTest() {
        // Both outposts have one reward. The order matters: `Tower` is last, so a test can drop it
        // with `pop_back()`.
        for (const char* id : {"Docks", "Tower"}) {
            Configurations.configs.emplace_back().id = id;
            Configurations.configs.back().Rewards = {std::make_shared<CharacterRandomSkillContent>()};
        }
    }

    MemoryGameStateStorage Storage;
    GrantRecorder Content;
    OutpostConfigurations Configurations;
    Playtime Time;
    // Takes the addresses of the members above, so it has to stay declared after them.
    ChallengeProgressService Challenges{&Storage, &Content, &Time};
    const OutpostId Docks{"Docks"}, Tower{"Tower"};
};

TEST_F(ActivityProgressTest, ChallengesKeepTheirLatestTime) {
    Time.Seconds = 10;
    Challenges.CompleteMission(ChallengeId("Race"), {nullptr});
    Time.Seconds = 25;
    Challenges.CompleteMission(ChallengeId("Race"), {nullptr});
    Content.IsBroken = true;
    // The grant fails, and with it the completion: after the restart the amount is still 2 and
    // `Jump` isn't completed.
    EXPECT_THROW(Challenges.CompleteMission(ChallengeId("Jump"), {nullptr}), Error);  // not without a reward
    Storage.Restart();
    EXPECT_EQ(Challenges.GetCompletedChallengeAmount(), 2);
    // Completing `Race` twice counts twice but keeps one entry, whose time moves from 10 to 25.
    ASSERT_EQ(Storage.State->ChallengeProgress.CompletedChallenges.size(), 1u);
    EXPECT_EQ(Storage.State->ChallengeProgress.CompletedChallenges[0]->CompletionTime, 25);
    EXPECT_FALSE(Challenges.IsMissionCompleted(ChallengeId("Jump")));
    Challenges.ResetAll();
    Storage.Restart();
    EXPECT_FALSE(Challenges.IsMissionCompleted(ChallengeId("Race")));
    EXPECT_EQ(Challenges.GetCompletedChallengeAmount(), 0);
}

TEST_F(ActivityProgressTest, OutpostsAreFoundAgainAfterARestart) {
    {
        OutpostProgressService outposts(&Storage, &Configurations, &Content);
        EXPECT_TRUE(outposts.TryExplore(Docks, OutpostStatus::Captured));
        EXPECT_TRUE(outposts.TryExplore(Tower, OutpostStatus::Captured));
        // Remembered to show that the refused calls below don't write the save.
        int saves = Storage.Saves;
        // Exploring fails for an outpost that is already known as well as for one that isn't
        // configured, and `Docks` isn't reset by the attempt.
        EXPECT_FALSE(outposts.TryExplore(Docks, OutpostStatus::Free));
        EXPECT_FALSE(outposts.TryExplore(OutpostId("Moon"), OutpostStatus::Free));
        // Setting the status of an unknown outpost is ignored, but collecting its reward throws.
        outposts.SetStatus(OutpostId("Moon"), OutpostStatus::Free);
        EXPECT_THROW(
            {
                std::vector<std::shared_ptr<IContent>> reward;
                outposts.TryCollectReward(OutpostId("Moon"), reward);
            },
            Error);
        EXPECT_EQ(Storage.Saves, saves);
        outposts.SetStatus(Docks, OutpostStatus::Free);
        outposts.CompleteMission();
    }
    Storage.Restart();
    Configurations.configs.pop_back();  // a version without the tower
    OutpostProgressService outposts(&Storage, &Configurations, &Content);
    ASSERT_EQ(outposts.ExploredOutposts().size(), 1u);
    EXPECT_EQ(outposts.Get(Docks)->Status(), OutpostStatus::Free);
    EXPECT_EQ(outposts.Get(Tower), nullptr);
    // The unconfigured outpost is hidden from the service but kept in the save, so its progress
    // isn't lost if the configuration brings it back.
    EXPECT_TRUE(Storage.State->OutpostProgress.OutpostSet.Contains(Tower));
    EXPECT_EQ(outposts.GetCompletedOutpostAmount(), 1);
    std::vector<std::shared_ptr<IContent>> reward;
    EXPECT_TRUE(outposts.TryCollectReward(Docks, reward));
    EXPECT_EQ(reward.size(), 1u);
    // The number in a recorded grant is how many contents were handed over, here the single reward
    // of `Docks`.
    EXPECT_EQ(Content.Grants, std::vector<std::string>{"CompleteOutpost 1"});

    outposts.ForgetAll();
    EXPECT_TRUE(outposts.ExploredOutposts().empty());
    outposts.ExploreAll();
    EXPECT_EQ(outposts.Get(Docks)->Status(), OutpostStatus::Free);
}

struct CountingObserver final : ISignalObserver {
    // Signals arrive without their static type, so they are told apart by key. The comparison adds
    // 1 for a tutorial update and 0 for another signal.
    void FireAs(ServiceKey type, const void*) override { TutorialUpdates += type == KeyOf<UpdateTutorialSignal>(); }
    int TutorialUpdates = 0;
};

TEST_F(ActivityProgressTest, TutorialStepsCountOnceButAreReportedEachTime) {
    CountingObserver signals;
    TutorialProgressService tutorial(&Storage, &signals);
    const TutorialEventId jump("Jump");
    EXPECT_FALSE(tutorial.HasEvent(jump));
    for (int i = 0; i < 2; ++i) {
        tutorial.AddEvent(jump);
        tutorial.CompleteSequence("Controls");
    }
    EXPECT_THROW(tutorial.CompleteSequence(""), ArgumentError);
    Storage.Restart();
    EXPECT_TRUE(tutorial.HasEvent(jump));
    EXPECT_EQ(Storage.State->TutorialProgress.CompletedEvents.size(), 1u);
    EXPECT_EQ(tutorial.GetCompletedSequences(), std::vector<std::string>{"Controls"});
    // Two rounds give two updates, although the second round changed nothing in the saved steps.
    EXPECT_EQ(signals.TutorialUpdates, 2);
}

// The counts are chosen so that the sum shows where it came from: 1 mission + 10 encounters + 100
// outposts + 1000 challenges + 2 events = 1113. A service that is left out or counted twice
// changes its own digit.
TEST_F(ActivityProgressTest, AllActivitiesAreSummed) {
    MissionChainProgressService missions(&Storage, &Content);
    EncounterProgressProvider encounterProgress(&Storage);
    EncounterProgressService encounters(&Storage, &Content, &encounterProgress);
    OutpostProgressService outposts(&Storage, &Configurations, &Content);
    FreePlayEventsProgressProvider eventProgress(&Storage);
    FreePlayEventsProgressService events(&Storage, &eventProgress);
    ActivityStatsProvider stats(&missions, &encounterProgress, &outposts, &Challenges, &eventProgress);
    EXPECT_EQ(stats.GetCompletedActivityCount(), 0);

    auto times = [](int count, auto call) {
        while (count-- > 0) call();
    };
    times(1, [&] {
        missions.AcceptMission(MissionChainId("Story"));
        missions.CompleteMission({});
    });
    // More encounters are started than completed. The 20 must show up in the activation id but not
    // in the sum, and the same goes for the 3 started events.
    times(20, [&] { encounters.ActivateEncounter(); });
    times(10, [&] { encounters.CompleteEncounter({nullptr}); });
    times(100, [&] { outposts.CompleteMission(); });
    times(1000, [&] { Challenges.CompleteMission(ChallengeId("Race"), {}); });
    times(3, [&] { events.ActivateFreePlayEvent(); });
    times(2, [&] { events.CompleteFreePlayEvent(); });
    Storage.Restart();
    EXPECT_EQ(stats.GetCompletedActivityCount(), 1113);
    EXPECT_EQ(encounters.CurrentEncounterActivationId(), 20);
    EXPECT_EQ(events.CurrentFreePlayEventActivationId(), 3);
    // The mission's grant is at index 0, so the first encounter follows at 1.
    EXPECT_EQ(Content.Grants[1], "CompleteEncounter 1");
}

}  // namespace
}  // namespace game
