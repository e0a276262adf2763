#include "engine/loop/Clock.h"
#include "engine/program/Application.h"
#include "game/activities/missions/configurations/MissionChainsDatabase.h"
#include "game/common/SignalBus.h"
#include "game/common/signals/Signals.h"
#include "game/metagame/configuration/IGameConfigProvider.h"
#include "game/metagame/configuration/data/GameConfig.h"
#include "game/metagame/progress/IGlobalActivitiesProvider.h"
#include "game/metagame/progress/IMissionChainProgressService.h"
#include "game/metagame/progress/MissionChainProgress.h"
#include "tests/engine/services/ScriptedServices.h"
#include "tests/game/WholeGameTest.h"

namespace game {
namespace {

struct InterstitialTest : WholeGameTest {
    ScriptedAds* Ads = nullptr;
    void SetUp() override {
        WholeGameTest::SetUp();
        Application::SetNetwork(true);
        Ads = &UseScripted<ScriptedAds>();
        Ads->HasStarted = true;
        Ads->Ready = {"between"};
        _authored = Rules();
        AdConfig defaults;
        defaults.AppLovinAd = Rules().AppLovinAd;
        defaults.InterstitialStartLevel = 0;
        defaults.ShowInterstitialInBattle = true;  // there are enemies in the yard
        Rules() = defaults;
        EndMission();
    }
    void TearDown() override {
        Rules() = _authored;  // later tests read them too
        Application::SetNetwork(std::nullopt);
        WholeGameTest::TearDown();
    }
    static AdConfig& Rules() { return Query::Game().Resolve<IGameConfigProvider>()->Get()->Ad; }
    template <class Signal> static void Fire(const Signal& signal) {
        Query::Game().Resolve<SignalBus>()->Fire(signal);
        Step(1);
    }
    /// The story's first mission starts automatically.
    static void EndMission() {
        Query::Game().Resolve<IMissionChainProgressService>()->CompleteMission({});
        Query::Game().Resolve<IGlobalActivitiesStorage>()->SetMissionState(false);
    }
    static void Play(float seconds) {
        for (const float end = Clock::Time() + seconds; Clock::Time() < end;) FrameLoop::Step(0.1f);
    }
    int Shown(const std::string& placement) const { return Ads->CountOf("Show Interstitial between " + placement); }

private:
    AdConfig _authored;
};

TEST_F(InterstitialTest, TheThirdSkippedEncounterBringsAnAd) {
    for (EncounterStatus status : {EncounterStatus::Skip, EncounterStatus::Complete, EncounterStatus::Fail}) {
        Fire(EncounterStatusChangedSignal{status});
    }
    EXPECT_EQ(Shown("EncounterSkipped"), 0);
    Fire(EncounterStatusChangedSignal{EncounterStatus::Skip});
    EXPECT_EQ(Shown("EncounterSkipped"), 1);
}

TEST_F(InterstitialTest, NoneForBeginnersOrInAFight) {
    const LootCollectedSignal free{nullptr, true}, paid{nullptr, false};
    Rules().InterstitialStartLevel = 4;
    Fire(free);
    EXPECT_EQ(Shown("LootCollected"), 0);
    Rules().InterstitialStartLevel = 0;
    Rules().ShowInterstitialInBattle = false;
    Fire(free);
    EXPECT_EQ(Shown("LootCollected"), 0);
    Rules().ShowInterstitialInBattle = true;
    Fire(paid);
    EXPECT_EQ(Shown("LootCollected"), 0);
    Fire(free);
    EXPECT_EQ(Shown("LootCollected"), 1);
}

TEST_F(InterstitialTest, OneAdWaitsUntilAMissionHasBegun) {
    Rules().EncounterSkipsForInterAmount = 1;
    Rules().InactiveForInterDuration = 1000;
    Query::Game().Resolve<IMissionChainProgressService>()->AcceptMission(MissionChainId("Story/Chain"));
    for (int i = 0; i < 2; ++i) Fire(EncounterStatusChangedSignal{EncounterStatus::Fail});
    Play(15);
    EXPECT_EQ(Shown("EncounterSkipped"), 0);
    Query::Game().Resolve<IGlobalActivitiesStorage>()->SetMissionState(true);
    Play(8);
    EXPECT_EQ(Shown("EncounterSkipped"), 0);
    Play(4);
    EXPECT_EQ(Shown("EncounterSkipped"), 1);
}

TEST_F(InterstitialTest, NoneInTheLastMissionOfAStory) {
    auto& progress = *Query::Game().Resolve<IMissionChainProgressService>();
    auto& activities = *Query::Game().Resolve<IGlobalActivitiesStorage>();
    const MissionChainId story("Story/Chain");
    const auto missions = Query::Game().Resolve<MissionChainsDatabase>()->GetChain(story).missions.size();
    Rules().InactiveForInterDuration = 1000;
    for (const bool isLast : {false, true}) {
        while (progress.GetCompletedMissionAmount() < static_cast<int>(missions) - (isLast ? 1 : 2)) {
            progress.AcceptMission(story);
            progress.CompleteMission({});
        }
        progress.AcceptMission(story);
        activities.SetMissionState(true);
        Play(12);
        Fire(LootCollectedSignal{nullptr, true});
        EXPECT_EQ(Shown("LootCollected"), 1) << isLast;
        EndMission();
    }
}

TEST_F(InterstitialTest, InactivityBringsAnAd) {
    for (int i = 0; i < 18; ++i) FrameLoop::Step(1);
    EXPECT_EQ(Shown("Inactive"), 0);
    for (int i = 0; i < 4; ++i) FrameLoop::Step(1);
    EXPECT_EQ(Shown("Inactive"), 1);
}

}  // namespace
}  // namespace game
