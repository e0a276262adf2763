#include "game/activities/freeplay/FreePlayEventsSystem.h"

#include <gtest/gtest.h>

#include "engine/base/Errors.h"
#include "engine/base/Owned.h"
#include "engine/loop/FrameLoop.h"
#include "engine/loop/Waits.h"
#include "game/activities/freeplay/FreePlayEventsConfig.h"
#include "game/activities/safehouse/ISafeHouseService.h"
#include "game/metagame/progress/IFreePlayEventsProgressService.h"
#include "game/metagame/progress/IGlobalActivitiesProvider.h"
#include "game/units/player/IPlayerProvider.h"

namespace game {
namespace {

struct Activities final : IGlobalActivitiesProvider, IGlobalActivitiesStorage {
    IReadOnlyReactiveProperty<bool>& IsMissionRunning() override { return Others; }
    IReadOnlyReactiveProperty<bool>& IsEncounterRunning() override { return Others; }
    IReadOnlyReactiveProperty<std::optional<bool>>& IsChallengeRunning() override { return Challenge; }
    IReadOnlyReactiveProperty<bool>& IsFreePlayEventRunning() override { return FreePlayEvent; }
    void SetMissionState(bool) override {}
    void SetEncounterState(bool) override {}
    void SetChallengeState(bool isRunning) override { Challenge.SetValue(isRunning); }
    void SetFreePlayEventState(bool isRunning) override { FreePlayEvent.SetValue(isRunning); }
    ReactiveProperty<bool> Others{false}, FreePlayEvent{false};
    ReactiveProperty<std::optional<bool>> Challenge;
};
struct Home final : ISafeHouseStatusProvider {
    IReadOnlyReactiveProperty<bool>& IsInSafeHouse() override { return Inside; }
    ReactiveProperty<bool> Inside{false};
};
struct Progress final : IFreePlayEventsProgressService {
    int CurrentFreePlayEventActivationId() override { return Activated; }
    void ActivateFreePlayEvent() override { ++Activated; }
    void CompleteFreePlayEvent() override { ++Completed; }
    int Activated = 0, Completed = 0;
};
struct Hero final : IPlayerProvider {
    Event<IUnit*>& OnSpawnPlayer() override { return Spawned; }
    IUnit* Player() const override { return nullptr; }
    bool IsPlayerExist() const override { return true; }
    Task<Ref<IUnit>> GetPlayerAsync(CancellationToken) override {
        TaskSource<Ref<IUnit>> answer;
        answer.TrySetResult(Ref<IUnit>{});
        return answer.GetTask();
    }
    Event<IUnit*> Spawned;
};

/// Lasts for ten seconds, unless something stops it. Those called "Broken" fail.
struct Scene final : Implements<IFreePlayEvent> {
    explicit Scene(std::string name) : Name(std::move(name)) {}
    Task<FreePlayEventStatus> PlayAsync(CancellationToken token) override {
        if (Name == "Broken") throw InvalidOperationError("too few roads");
        for (int i = 0; i < 100 && Status == FreePlayEventStatus::Active; ++i) co_await Seconds{0.1f, token};
        co_return Status == FreePlayEventStatus::Active ? FreePlayEventStatus::Complete : Status;
    }
    void ActivityConflictStop() override { Status = FreePlayEventStatus::ActivityConflict; }
    void SafeHouseConflictStop() override { Status = FreePlayEventStatus::SafeHouseConflict; }
    std::string Name;
    FreePlayEventStatus Status = FreePlayEventStatus::Active;
};
struct Stage final : IFreePlayEventsFactory {
    std::shared_ptr<IFreePlayEvent> Create(const AbstractFreePlayEventConfiguration& config) override {
        Played += config.EventName + " ";
        return MakeShared<Scene>(config.EventName);
    }
    std::string Played;
};

//   5 s | First ......... | 5 s | Broken | 5 s | First …
struct FreePlayEventsSystemTest : testing::Test {
    FreePlayEventsSystemTest() {
        Config.delayToFirstEvent = Config.delayToNextEvent = 5;
        for (const char* name : {"First", "Broken"}) {
            Config.freePlayEvents.push_back(std::make_shared<AbstractFreePlayEventConfiguration>());
            Config.freePlayEvents.back()->EventName = name;
        }
        System = MakeOwned<FreePlayEventsSystem>(&Factory, &Running, &Running, &Player, &Counter, &Config, &SafeHouse);
        System->OnStopped().Add({System.get(), [this](IFreePlayEvent*, FreePlayEventStatus status) { Last = status; }});
        System->Initialize();
    }
    void TearDown() override {
        System->Dispose();
        System.reset();
        FrameLoop::Reset();
    }
    static void Wait(float seconds) {
        for (int i = 0; i < static_cast<int>(seconds * 60); ++i) FrameLoop::Step(1 / 60.0f);
    }
    Activities Running;
    Home SafeHouse;
    Progress Counter;
    Hero Player;
    Stage Factory;
    FreePlayEventsConfig Config;
    Owned<FreePlayEventsSystem> System;
    FreePlayEventStatus Last = FreePlayEventStatus::None;
};

TEST_F(FreePlayEventsSystemTest, PlaysThemInTurnAndSurvivesABrokenOne) {
    Wait(4);
    EXPECT_EQ(Factory.Played, "");
    Wait(3);
    EXPECT_TRUE(Running.FreePlayEvent.Value());
    Wait(12);
    EXPECT_EQ(Last, FreePlayEventStatus::Complete);
    EXPECT_EQ(Counter.Completed, 1);
    Wait(4);
    EXPECT_EQ(Factory.Played, "First Broken ");
    EXPECT_FALSE(Running.FreePlayEvent.Value());
    Wait(5);
    EXPECT_EQ(Factory.Played, "First Broken First ");
}

TEST_F(FreePlayEventsSystemTest, MakesWayForAChallenge) {
    Wait(7);
    Running.SetChallengeState(true);
    Wait(20);
    EXPECT_EQ(Last, FreePlayEventStatus::ActivityConflict);
    EXPECT_EQ(Factory.Played, "First ");
    Running.SetChallengeState(false);
    Wait(1);
    EXPECT_EQ(Factory.Played, "First Broken ");
    EXPECT_EQ(Counter.Completed, 0);
}

TEST_F(FreePlayEventsSystemTest, EndsWhenThePlayerGoesHome) {
    Wait(7);
    SafeHouse.Inside.SetValue(true);
    Wait(1);
    EXPECT_EQ(Last, FreePlayEventStatus::SafeHouseConflict);
}

}  // namespace
}  // namespace game
