#include <gtest/gtest.h>

#include "engine/container/ContainerBuilder.h"
#include "engine/loop/Clock.h"
#include "engine/loop/FrameLoop.h"
#include "engine/loop/Waits.h"
#include "game/activities/results/MissionCompletePopupPresenter.h"
#include "game/activities/triggers/TriggerableActionsQueueController.h"
#include "game/mediators/utility/ContentViewModelFactories.h"
#include "game/metagame/core/Contents.h"
#include "game/metagame/core/Resources.h"
#include "game/metagame/money/ICashViewDecorator.h"
#include "game/ui/popups/loading/LoadingPopupViewModel.h"
#include "game/ui/popups/missionStatus/MissionStatusViewModels.h"
#include "game/ui/services/CountdownPopupService.h"
#include "game/ui/services/FadePopupService.h"
#include "game/ui/services/MissionCompletePopupConfiguration.h"
#include "game/ui/services/ViewNavigationTrackingService.h"
#include "tests/game/metagame/GrantRecorder.h"
#include "tests/game/ui/WindowlessModels.h"

namespace {

using namespace game;

struct MissionWindowsTest : testing::Test, Lifetime {
    WindowlessModels Windows;
    std::string Told;  // the events, in short

    static void Run(float seconds) {
        for (; seconds > 0.001f; seconds -= 0.1f) FrameLoop::Step(0.1f);
    }
    template <class... Args> void Note(Command<Args...>& command, const char* word) {
        command.AddListener({this, [this, word](Args...) { Told += word; }});
    }
    void TearDown() override { FrameLoop::Reset(); }
};

TEST_F(MissionWindowsTest, AFadeIsOverWhenTheWindowSaysSoAndItsTimeHasPassed) {
    FadePopupService service(&Windows);
    CompleteAction done;
    Windows.GetPopup<FadePopupViewModel>()->Show().AddListener(
        {this, [&done](CompleteAction completeAction) { done = completeAction; }});
    const Task<> first = service.ShowAsync(0.35f);
    done();
    Run(0.3f);
    EXPECT_TRUE(first.IsRunning());
    Run(0.2f);
    EXPECT_FALSE(first.IsRunning());

    CancellationSource impatient;
    const Task<> second = service.ShowWithDelayAsync(5, 0, impatient.Token());
    done = nullptr;
    Run(0.3f);
    EXPECT_FALSE(done);
    impatient.Cancel();
    Run(0.2f);
    ASSERT_TRUE(done);
    Run(1);
    EXPECT_TRUE(second.IsRunning());
    done();
    Run(0.2f);
    EXPECT_FALSE(second.IsRunning());
}

TEST_F(MissionWindowsTest, TheScreenStaysClearWhileAWindowStopsTheGame) {
    FadePopupService service(&Windows);
    Windows.GetPopup<FadePopupViewModel>()->Show().AddListener({this, [this](CompleteAction) { Told += "dark "; }});
    Clock::SetTimeScale(0);
    const Task<> needless = service.ShowAsync(0);
    Run(0.3f);
    service.HideImmediately();
    const Task<> later = service.ShowAsync(0);
    Run(0.3f);
    EXPECT_EQ(Told, "");
    Clock::SetTimeScale(1);
    Run(0.3f);
    EXPECT_EQ(Told, "dark ");
}

TEST_F(MissionWindowsTest, ACancelledCountdownIsHiddenAtOnce) {
    CountdownPopupService service(&Windows);
    auto& popup = *Windows.GetPopup<CountdownPopupViewModel>();
    Note(popup.ShowCountdown, "count ");
    Note(popup.ForceHide, "hide ");
    Clock::SetTimeScale(0);
    const Task<> toEnd = service.CountdownAsync(1, CountdownMessageConfig::Over(), {});
    const Task<> toStart = service.CountToGoAsync(1, {});
    Run(1.2f);
    EXPECT_FALSE(toStart.IsRunning());
    EXPECT_TRUE(toEnd.IsRunning()) << "a pause also stops the clock that it follows";
    Clock::SetTimeScale(1);
    Run(1.2f);
    EXPECT_FALSE(toEnd.IsRunning());
    EXPECT_EQ(std::exchange(Told, {}), "count count ");
    CancellationSource source;
    const Task<> cut = service.CountdownAsync(3, {}, source.Token());
    source.Cancel();
    Run(0.2f);
    EXPECT_FALSE(cut.IsRunning());
    EXPECT_EQ(Told, "count hide ");
}

struct Lines final : IRewardForMissionViewModelFactory {
    std::shared_ptr<RewardForMissionViewModel> Create(const IContent& content) override {
        return dynamic_cast<const ResourceContent*>(&content) ? MakeShared<RewardForMissionViewModel>() : nullptr;
    }
};
struct CountedCash final : Implements<ICashViewDecorator> {
    ReactiveProperty<int> Shown;
    IReadOnlyReactiveProperty<int>& Cash() override { return Shown; }
    IReadOnlyReactiveProperty<int>& SafeCash() override { return Shown; }
    void AddCash(int amount) override { Shown.SetValue(Shown.Value() + amount); }
    void AddSafeCash(int) override {}
    void AddResource(const IContent&) override {}
    void Reset() override {}
    Task<> PlayCashAnimationAsync(int cashAmount, float duration, CancellationToken token) override {
        co_await Quiet(Seconds{duration, token});
        AddCash(cashAmount);
    }
    void Initialize() override {}
    void Dispose() override {}
};

TEST_F(MissionWindowsTest, ANewCelebrationTakesTheWindowOverAndNoCashIsLost) {
    MissionCompletePopupConfiguration config;
    config.Configs[GameplayActivityType::Mission] = {.ShowDuration = 0.5f, .HideDuration = 1, .VisibilityDuration = 2};
    Lines lines;
    CountedCash cash;
    ViewNavigationTrackingService tracking;
    GrantRecorder grants;
    MissionCompletePopupPresenter presenter(&config, &Windows, &cash, &lines, &tracking, &grants);
    presenter.Initialize();
    auto& popup = *Windows.GetPopup<MissionPassedPopupViewModel>();
    Note(popup.ShowDuringSeconds, "show ");
    Note(popup.HideDuringSeconds, "hide ");
    const auto reward = [](int amount) {
        return std::vector<std::shared_ptr<IContent>>{
            std::make_shared<ResourceContent>(std::make_shared<game::Cash>(amount)),
            std::make_shared<WeaponContent>(WeaponId("Pistol"), 1)};
    };
    grants.FoundInChests = reward(50);
    grants.PocketsFull = true;
    const Task<> first = presenter.Show(GameplayActivityType::Mission, reward(100), {});
    EXPECT_EQ(popup.Rewards.Items().size(), 1u) << "money of the mission and of its chest is one sum";
    EXPECT_EQ(popup.Rewards.Items()[0]->ResourceNameId.Value(), "Rewards/PocketsFull");
    Run(1);
    const Task<> second = presenter.Show(GameplayActivityType::Mission, reward(20), {});
    Run(1);
    EXPECT_FALSE(first.IsRunning());
    EXPECT_EQ(Told, "show show ");
    EXPECT_EQ(cash.Shown.Value(), 100);
    EXPECT_EQ(popup.Rewards.Items().size(), 1u);

    tracking.ShowView("Shop");  // cuts it short
    Run(0.3f);
    EXPECT_FALSE(second.IsRunning());
    EXPECT_EQ(Told, "show show hide ");
    EXPECT_EQ(cash.Shown.Value(), 120);
    EXPECT_TRUE(popup.Rewards.Items().empty());
}

struct Doing final : Implements<ITriggerableAction> {
    Doing(std::string* told, const char* word, int priority) : _told(told), _word(word), _priority(priority) {}
    int Priority() const override { return _priority; }
    Task<> Trigger() override {
        if (*_word == '!') throw InvalidOperationError("It can't be done");
        co_await Seconds{0.15f};
        *_told += _word;
    }

private:
    std::string* _told;
    const char* _word;
    int _priority;
};

TEST_F(MissionWindowsTest, ActionsRunOneAfterAnotherByPriorityUntilOneFails) {
    ContainerBuilder builder;
    const auto game = builder.Build();
    TriggerableActionsQueueController queue(game.get());
    constexpr auto Moment = TriggerableActionTriggerType::GameLoaded;
    const auto add = [&](const char* word, int priority) {
        queue.RegisterAction(Moment, [=, this](IObjectResolver&) { return MakeShared<Doing>(&Told, word, priority); });
    };
    EXPECT_FALSE(queue.Trigger(Moment).IsRunning());
    add("a", 0);
    add("b", 9);
    add("c", 0);
    const Task<> run = queue.Trigger(Moment);
    Run(0.3f);
    EXPECT_EQ(Told, "b");
    Run(0.6f);
    EXPECT_EQ(Told, "bac");
    EXPECT_EQ(run.GetState(), TaskState::Succeeded);

    add("!", 5);
    const Task<> failing = queue.Trigger(Moment);
    Run(1);
    EXPECT_EQ(Told, "bacb");
    EXPECT_EQ(failing.GetState(), TaskState::Succeeded);
    queue.ClearActions(Moment);
    EXPECT_FALSE(queue.Trigger(Moment).IsRunning());
}

}  // namespace
