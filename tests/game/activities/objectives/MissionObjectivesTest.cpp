#include <gtest/gtest.h>

#include "engine/base/Errors.h"
#include "engine/base/Owned.h"
#include "game/activities/objectives/MissionObjectivePresenterProvider.h"
#include "game/activities/objectives/MissionObjectives.h"
#include "game/ui/popups/missionStatus/MissionStatusViewModels.h"
#include "game/ui/services/IProgressBarPopupController.h"
#include "game/ui/services/ProgressBarPopupConfigModifier.h"
#include "tests/game/ui/WindowlessModels.h"

namespace {

using namespace game;

struct MissionObjectivesTest : testing::Test, Lifetime, IProgressBarPopupController, ICounterPopupController {
    std::optional<GameplayActivityType> ShownFor() const override { return std::nullopt; }
    void Show(const ProgressBarPopupConfig& config, GameplayActivityType) override {
        Bar = std::string(config.headerText.Value().value_or("-"));
    }
    void Show(GameplayActivityType) override { IsCounterShown = true; }
    void Hide() override {  // for both
        Bar.clear();
        IsCounterShown = false;
    }
    void SetProgress(float) override {}
    void SetProgressText(const std::string& progressText) override { Text = progressText; }
    void EnableClock(bool) override {}
    void SetCounterText(const std::string& counterText) override { Text = counterText; }

    std::string Lines() {
        std::string lines;
        for (const auto& task : Windows.GetPopup<MissionTasksPopupViewModel>()->Tasks.Items()) {
            lines += (task->IsSubtask.Value() ? " -" : " ") + task->TextId.Value();
            for (const std::string& value : task->TextParameters.Value()) lines += ":" + value;
            if (task->IsComplete.Value()) lines += "!";
        }
        return lines;
    }
    std::shared_ptr<ProgressionObjective> MakeBar() {
        return MakeShared<ProgressionObjective>(
            ProgressionObjective::ProgressToText{this,
                                                 [](float progress) { return std::to_string(int(progress * 8)); }},
            std::make_shared<ProgressBarPopupConfigModifier>(LocalizationId("Time")));
    }

    WindowlessModels Windows;
    ProgressBarPopupConfiguration Looks = [] {
        ProgressBarPopupConfiguration looks;
        looks.Configs[GameplayActivityType::Outpost] = {};
        looks.Configs[GameplayActivityType::Challenge] = {};
        return looks;
    }();
    MissionObjectivePresenterProvider Presenters{&Windows, this, this, &Looks};
    std::string Bar, Text;
    bool IsCounterShown = false;
};

TEST_F(MissionObjectivesTest, AMissionListsItsTaskWithItsDetails) {
    auto kills =
        MakeShared<DynamicSubtaskMessageObjective>(LocalizationId("Kills"), std::vector<std::string>{"0", "2"});
    auto cars = MakeShared<DynamicSubtaskMessageObjective>(LocalizationId("Cars"), std::vector<std::string>{});
    auto fight =
        MakeShared<StaticMessageObjective>(LocalizationId("Fight"), StaticMessageObjective::SubTaskList{kills, cars});
    IMissionObjectivePresenter& mission = Presenters.Get(GameplayActivityType::Mission);
    mission.Register(fight);
    mission.Register(fight);
    EXPECT_EQ(Lines(), " Fight -Kills:0:2 -Cars");
    kills->SetParameters({"2", "2"});
    kills->SetCompleteState(true);
    EXPECT_EQ(Lines(), " Fight -Kills:2:2! -Cars");
    EXPECT_THROW(mission.Register(MakeBar()), ArgumentOutOfRangeError) << "nobody would see it";
    mission.Remove(fight);
    EXPECT_EQ(Lines(), "");
}

TEST_F(MissionObjectivesTest, BarsShareOnePopup) {
    IMissionObjectivePresenter& challenge = Presenters.Get(GameplayActivityType::Challenge);
    auto first = MakeBar(), second = MakeBar();
    challenge.Register(first);
    challenge.Register(second);
    EXPECT_EQ(Bar, "");
    first->SetIsVisible(true);
    first->SetProgress(0.5f);
    EXPECT_EQ(Bar + Text, "Time4");
    challenge.Remove(second);
    EXPECT_EQ(Bar, "Time");
    challenge.Remove(first);
    EXPECT_EQ(Bar, "");
}

TEST_F(MissionObjectivesTest, OnlyChallengesCount) {
    for (GameplayActivityType activity :
         {GameplayActivityType::Outpost, GameplayActivityType::Encounter, GameplayActivityType::Challenge}) {
        auto counter = MakeShared<CounterObjective>();
        Presenters.Get(activity).Register(counter);
        counter->SetIsVisible(true);
        counter->SetCounter(2.5f);
        EXPECT_EQ(IsCounterShown, activity == GameplayActivityType::Challenge);
    }
    EXPECT_EQ(Text, "2.5");
}

}  // namespace
