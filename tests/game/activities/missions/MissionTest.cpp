#include "game/activities/missions/Mission.h"

#include "engine/base/Errors.h"
#include "engine/loop/Waits.h"
#include "engine/scene/Assets.h"
#include "game/activities/missions/actions/MissionActionConfigs.h"
#include "game/activities/missions/entities/MissionEntities.h"
#include "game/activities/missions/entities/MissionEntityLifetime.h"
#include "game/activities/missions/stages/AbstractMissionStage.h"
#include "game/common/settings/IPlayerUnitCheats.h"
#include "game/ui/binding/IWindowProvider.h"
#include "game/ui/controls/InputPopupViewModel.h"
#include "game/units/IUnit.h"
#include "game/units/UnitPreset.h"
#include "game/units/UnitUtils.h"
#include "game/units/player/IPlayerProvider.h"
#include "tests/game/WholeGameTest.h"

namespace game {
namespace {

std::string s_log;  // calls received by the stages

/// Completes when the test says so. Meanwhile the player can't choose bare hands.
struct TestStageConfig : AbstractMissionStageConfig {
    std::string Name;
    bool IsOver = false;
    bool FailsToExit = false;
};
class TestStage final : public AbstractMissionStage<TestStageConfig> {
public:
    TestStage(const TestStageConfig& config, const BaseMissionStageServicesContainer& services)
        : AbstractMissionStage(config, services) {}

protected:
    bool IsStageComplete() const override { return Config.IsOver; }
    void AddBeforePrepareRevertableActions(RevertableActions& actions) override {
        actions.push_back(std::make_unique<HideHandsSlotRevertableAction>(WindowProvider));
    }
    Task<> OnPrepareAsync(CancellationToken /*cancellationToken*/) override {
        Tell("prepare");
        if (auto* helper = EntityProvider->TryGet(MissionEntityId("Helper"))) {
            s_log += helper->Entity()->IsActive() ? "(helper) " : "(helper waits) ";
        }
        co_await NextFrame{};
    }
    void OnEnter() override { Tell("enter"); }
    void OnExit(MissionStageProgressResponse response) override {
        Tell("exit");
        s_log += std::to_string(static_cast<int>(response)) + " ";
        if (Config.FailsToExit) throw Error("This stage can't end");
    }
    Task<> OnDestroyAsync(MissionClearReason /*clearReason*/, CancellationToken /*cancellationToken*/) override {
        Tell("destroy");
        co_return;
    }

private:
    void Tell(const char* what) { s_log += std::string(what) + " " + Config.Name + " "; }
};
const MissionStages::Kind<TestStageConfig, TestStage> s_kind;

struct MissionTest : WholeGameTest {
    MissionConfig Config;
    CancellationSource Cancellation;

    void SetUp() override {
        WholeGameTest::SetUp();
        s_log.clear();
        Config.Id = LocalizationId("Test");
        Config.Actions.Actions["safe"] = std::make_shared<EnablePlayerGodMode>();
        Config.Actions.Actions["mortal"] = std::make_shared<DisablePlayerGodMode>();
        Config.Events.OnPrepare = {MissionActionId("safe")};
        Config.Events.OnClear = {MissionActionId("mortal")};
        for (const char* name : {"A", "B", "C"}) {
            auto stage = std::make_shared<TestStageConfig>();
            stage->Name = name;
            Config.Stages.push_back(stage);
        }
        auto helper = std::make_shared<NpcMissionEntityConfig>();
        helper->entityId = "Helper";
        helper->npcPreset = Assets::Load<UnitPreset>("Clerk");
        Config.Entity.EntitySet.push_back(
            {{MissionEntityLifetimeType::DuringMission, MissionEntitySpawnType::DefiniteStages, {1, 1}}, {helper}});
    }
    void TearDown() override {
        Query::Game().Resolve<IPlayerUnitCheats>()->SetIsGodModeActive(false);  // otherwise it would outlive the game
        WholeGameTest::TearDown();
    }
    TestStageConfig& Stage(int index) { return static_cast<TestStageConfig&>(*Config.Stages[index]); }
    Task<std::shared_ptr<IMission>> Create(int stagesComplete) {
        return Query::Game().Resolve<IMissionFactory>()->CreateAndPrepareAsync(GameplayActivityType::Mission, Config,
                                                                               stagesComplete, Cancellation.Token());
    }
    std::shared_ptr<IMission> Prepare(int stagesComplete = 0) {
        const auto preparing = Create(stagesComplete);
        Step(5);
        return preparing.Result();
    }
    void Clear(IMission& mission, MissionClearReason reason) {
        const auto clearing = mission.ClearAndDestroyAsync(true, reason, {});
        Step(3);
        clearing.Result();
    }
    static bool IsSafe() { return Query::Game().Resolve<IPlayerUnitCheats>()->IsGodModeActive(); }
    static bool HasHands() {
        return Query::Game().Resolve<IWindowProvider>()->GetPopup<InputPopupViewModel>()->IsHandsSlotAvailable.Value();
    }
    static IUnit* Player() { return Query::Game().Resolve<IPlayerProvider>()->Player(); }
};

TEST_F(MissionTest, PlaysItsStagesInOrder) {
    const std::shared_ptr<IMission> mission = Prepare();
    EXPECT_TRUE(IsSafe());
    EXPECT_FALSE(HasHands());
    const auto playing = mission->StartAsync({});
    for (int i = 0; i < 3; ++i) {
        Step(5);
        EXPECT_TRUE(playing.IsRunning());
        Stage(i).IsOver = true;
        Step(5);
    }
    EXPECT_EQ(playing.Result().Status, MissionStatus::CompleteWithSuccess);
    EXPECT_TRUE(HasHands());
    Clear(*mission, MissionClearReason::Complete);
    EXPECT_FALSE(IsSafe());
    EXPECT_EQ(s_log,
              "prepare A enter A exit A 0 prepare B (helper waits) enter B exit B 0 prepare C (helper waits) enter C "
              "exit C 0 destroy A destroy B destroy C ");
}

TEST_F(MissionTest, ContinuesWhereItWasLeft) {
    const std::shared_ptr<IMission> mission = Prepare(2);
    const auto playing = mission->StartAsync({});
    Stage(2).IsOver = true;
    Step(5);
    EXPECT_EQ(playing.Result().Status, MissionStatus::CompleteWithSuccess);
    EXPECT_EQ(s_log, "prepare C enter C exit C 0 ");

    // The game was closed between the last stage and the reward; or the mission has been shortened since.
    const auto rest = Prepare(7)->StartAsync({});
    EXPECT_EQ(rest.Result().Status, MissionStatus::CompleteWithSuccess);
}

TEST_F(MissionTest, FailsWhenThePlayerDies) {
    Config.Events.OnPrepare.clear();
    const std::shared_ptr<IMission> mission = Prepare(1);
    const auto playing = mission->StartAsync({});
    Step(5);
    UnitUtils::Kill(Player());
    for (int i = 0; i < 300 && playing.IsRunning(); ++i) Step(1);
    EXPECT_EQ(playing.Result().Status, MissionStatus::CompleteWithFail);
    EXPECT_EQ(playing.Result().FailReason, FailMissionStageReason::PlayerDead);
    EXPECT_EQ(s_log, "prepare B (helper waits) enter B exit B 2 ");
    EXPECT_TRUE(HasHands());
}

TEST_F(MissionTest, LeavesNothingBehindWhenCancelled) {
    const std::shared_ptr<IMission> mission = Prepare();
    const auto playing = mission->StartAsync(Cancellation.Token());
    Step(5);
    Cancellation.Cancel();
    Step(5);
    EXPECT_EQ(playing.GetState(), TaskState::Cancelled);
    EXPECT_EQ(s_log, "prepare A enter A exit A 4 ");
    Clear(*mission, MissionClearReason::Restart);
    EXPECT_TRUE(HasHands());
    EXPECT_FALSE(IsSafe());
}

TEST_F(MissionTest, IsClearedIfItCannotBePreparedAndTheNextOneCanStart) {
    Config.Events.OnPrepare.push_back(MissionActionId("unheard of"));
    const auto preparing = Create(0);
    Step(5);
    try {
        preparing.Result();
        ADD_FAILURE();
    } catch (const Error& error) {
        EXPECT_STREQ(error.what(), "Mission action with id unheard of not found!");
    }
    EXPECT_FALSE(IsSafe());
    Config.Events.OnPrepare.pop_back();
    Prepare();
    EXPECT_EQ(s_log, "prepare A ");
}

TEST_F(MissionTest, CleansUpEvenAfterAStageThatCannotEnd) {
    Stage(0).FailsToExit = Stage(0).IsOver = true;
    const std::shared_ptr<IMission> mission = Prepare();
    const auto playing = mission->StartAsync({});
    Step(5);
    EXPECT_EQ(playing.GetState(), TaskState::Failed);
    EXPECT_TRUE(HasHands());
    Clear(*mission, MissionClearReason::Fail);
    EXPECT_FALSE(IsSafe());
}

//  stage       0 1 2 3
//  may come      x x
TEST(MissionEntityLifetime, BelongsToSomeStagesAndStaysToTheEnd) {
    using enum MissionEntityLifetimeResponse;
    MissionEntityLifetime group(
        {MissionEntityLifetimeType::DuringMissionWithDelay, MissionEntitySpawnType::DefiniteStages, {1, 2}}, 4);
    EXPECT_EQ(group.EnterStage(0), DoNothing);
    EXPECT_EQ(group.EnterStage(1), ShouldSpawn);
    EXPECT_EQ(group.EnterStage(2), ShouldSpawn);
    EXPECT_EQ(group.EnterStage(3), DoNothing);
    EXPECT_EQ(group.FailStage(2), DoNothing);
    group.SetSpawnState(true);
    EXPECT_EQ(group.EnterStage(2), DoNothing);
    EXPECT_EQ(group.CompleteStage(2), DoNothing);
    EXPECT_EQ(group.CompleteStage(3), ShouldDestroyWithDelay);
    EXPECT_EQ(group.FailStage(2), ShouldDestroy);
}

}  // namespace
}  // namespace game
