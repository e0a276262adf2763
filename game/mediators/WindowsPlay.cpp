// Lets play scripts open and fill windows that other code normally opens.
#include <map>
#include <string>

#include "engine/base/Errors.h"
#include "engine/container/ObjectResolver.h"
#include "engine/container/Query.h"
#include "engine/program/Script.h"
#include "game/activities/conversations/IConversationService.h"
#include "game/activities/results/IMissionCompletePopupPresenter.h"
#include "game/common/SignalBus.h"
#include "game/common/signals/Signals.h"
#include "game/metagame/core/Contents.h"
#include "game/metagame/core/Resources.h"
#include "game/ui/binding/IUINavigator.h"
#include "game/ui/notifications/NoticePopupViewModels.h"
#include "game/ui/popups/VignetteBlinkConfig.h"
#include "game/ui/popups/activityAcceptance/ActivityAcceptancePopupViewModel.h"
#include "game/ui/popups/dailyReward/DailyRewardViewModel.h"
#include "game/ui/popups/missionStatus/MissionStatusViewModels.h"
#include "game/ui/popups/rateUs/RateUsPopupViewModel.h"
#include "game/ui/popups/settings/SettingsPopupViewModel.h"
#include "game/ui/popups/shootingRange/ShootingRangeResultPopupViewModel.h"
#include "game/ui/screens/battle/BattleScreenViewModel.h"
#include "game/ui/screens/flow/FlowViewModels.h"
#include "game/ui/services/ICountdownPopupService.h"
#include "game/ui/services/IProgressBarPopupController.h"
#include "game/ui/services/IUIHintsService.h"
#include "game/ui/services/ProgressBarPopupConfiguration.h"

namespace game {
namespace {

template <class Service> Service& Find() { return *Query::Game().Resolve<Service>(); }
template <class Popup> Popup& FindPopup() { return *Find<IWindowProvider>().GetPopup<Popup>(true); }

GameplayActivityType ActivityOf(const std::string& name) {
    for (const EnumValue& value : TypeOf<GameplayActivityType>().Values()) {
        if (value.Name == name) return static_cast<GameplayActivityType>(value.Value);
    }
    throw ArgumentError("There is no activity \"" + name + "\"");
}

Task<> ShowPassed(ScriptArguments arguments) {
    std::vector<std::shared_ptr<IContent>> rewards;
    rewards.push_back(std::make_shared<ResourceContent>(std::make_shared<Cash>(static_cast<int>(arguments.Number(1)))));
    for (std::size_t i = 2; i < arguments.Count(); ++i) {
        rewards.push_back(std::make_shared<WeaponContent>(WeaponId(arguments.Text(i)), 10));
    }
    Find<IMissionCompletePopupPresenter>().Show(ActivityOf(arguments.Text(0)), std::move(rewards), {}).Forget();
    co_return;
}
/// The first argument is the mission's name, the second the main task.
Task<> ShowTasks(ScriptArguments arguments) {
    auto& popup = FindPopup<MissionTasksPopupViewModel>();
    popup.MissionNameId.SetValue(arguments.Text(0));
    for (std::size_t i = 1; i < arguments.Count(); ++i) {
        auto task = MakeShared<MissionTaskViewModel>();
        task->IsVisible.SetValue(true);
        task->IsSubtask.SetValue(i > 1);
        task->TextId.SetValue(arguments.Text(i));
        popup.Tasks.Add(task);
    }
    popup.TryShow().Execute(nullptr);
    co_return;
}
Task<> Count(ScriptArguments arguments) {
    const bool isShooting = arguments.Count() > 2 && arguments.Text(2) == "ShootingRange";
    Find<ICountdownPopupService>()
        .CountdownAsync(static_cast<int>(arguments.Number(0)),
                        {.IsStart = true,
                         .FinalMessage = arguments.Text(1),
                         .CountdownType = isShooting ? CountdownType::ShootingRange : CountdownType::Default},
                        {})
        .Forget();
    co_return;
}
Task<> ShowProgress(ScriptArguments arguments) {
    const GameplayActivityType type = ActivityOf(arguments.Text(0));
    auto& controller = Find<IProgressBarPopupController>();
    controller.Show(Find<IProgressBarPopupConfig>().Get(type), type);
    controller.SetProgress(arguments.Number(1));
    controller.SetProgressText(arguments.Text(2));
    controller.EnableClock(arguments.Count() > 3);
    co_return;
}
Task<> ShowCounter(ScriptArguments arguments) {
    Find<ICounterPopupController>().Show(GameplayActivityType::Challenge);
    Find<ICounterPopupController>().SetCounterText(arguments.Text(0));
    co_return;
}

Task<> Talk(ScriptArguments arguments) {
    Find<IConversationService>().ShowConversation(ConversationId(arguments.Text(0))).Forget();
    co_return;
}
Task<> CallOverRadio(ScriptArguments arguments) {
    Find<SignalBus>().Fire(WalkieTalkieMessageSignal{arguments.Text(0), arguments.Text(1), 5});
    co_return;
}
template <class Popup> void Ask() { FindPopup<Popup>().TryShow().Execute(nullptr); }
template <class Window> void Visit() { Find<IUINavigator>().Show<Window>(); }
/// At the start, the game continues on its own after the choice.
void AskWhoToBe() {
    auto* screen = Find<IUINavigator>().Show<SelectPlayerGenderPopupViewModel>();
    screen->AcceptCharacter.AddListener({screen, [](const std::string&) { Visit<BattleScreenViewModel>(); }});
}
/// After a real death the game reacts to the answer; here the answer only closes the window.
void AskTheDead() {
    auto& popup = FindPopup<RespawnViewModel>();
    popup.Retry.AddListener({&popup, [&popup] { popup.Hide().Execute(nullptr); }});
    popup.TryShow().Execute(nullptr);
}
void ShowRangeResult() {
    Ask<ShootingRangeResultPopupViewModel>();
    FindPopup<ShootingRangeResultPopupViewModel>().RefreshView.Execute(1240, {500, 1000, 1500});
}
const std::map<std::string, void (*)()> s_windows = {
    {"DailyReward", &Ask<DailyRewardViewModel>},
    {"Gender", &AskWhoToBe},
    {"NewFeature", &Ask<NewFeatureUpdatePopupViewModel>},
    {"RangeResult", &ShowRangeResult},
    {"RateUs", &Ask<RateUsPopupViewModel>},
    {"Respawn", &AskTheDead},
    {"ShooterSettings", &Visit<ShooterSettingsPopupViewModel>},
};
Task<> OpenWindow(ScriptArguments arguments) {
    const auto found = s_windows.find(arguments.Text(0));
    if (found == s_windows.end()) throw ArgumentError("There is no window \"" + arguments.Text(0) + "\"");
    found->second();
    co_return;
}
Task<> Hint(ScriptArguments arguments) {
    Find<IUIHintsService>().Show({arguments.Number(0), arguments.Number(1), 0}, arguments.Text(2));
    co_return;
}
Task<> Notify(ScriptArguments) {
    Ask<NotificationPopupViewModel>();
    FindPopup<NotificationPopupViewModel>().Setup.Execute(NotificationPopupPositionType::BottomLeft,
                                                          NotificationTextType::NotEnoughResource);
    co_return;
}
Task<> Offer(ScriptArguments arguments) {
    auto& popup = FindPopup<ActivityAcceptancePopupViewModel>();
    popup.ActivityImage.SetValue(Sprite(arguments.Text(0)));
    popup.ActivityNameId.SetValue(arguments.Text(1));
    popup.Cash.SetValue(static_cast<int>(arguments.Number(2, 400)));
    popup.TryShow().Execute(nullptr);
    popup.ShowPopup.Execute();
    co_return;
}
Task<> Drift(ScriptArguments arguments) {
    auto& popup = FindPopup<DriftScorePopupViewModel>();
    popup.Show().Execute(nullptr);
    popup.ScoreText.SetValue(arguments.Text(0));
    popup.StartPunchAnimation.Execute();
    co_return;
}
Task<> Blink(ScriptArguments) {
    static const VignetteBlinkConfig config{.showColor = {0.94f, 0.31f, 0.24f, 0.9f},
                                            .hideColor = {0.94f, 0.31f, 0.24f, 0},
                                            .curve = AnimationCurve::Linear(),
                                            .duration = 1};
    Find<SignalBus>().Fire(ShowVignetteSignal{&config});
    co_return;
}

const ScriptStep s_passed{"missionPassed", "ACTIVITY CASH [WEAPON]…", "shows the window for a success", &ShowPassed};
const ScriptStep s_tasks{"missionTasks", "TERM TERM…",
                         "shows the task list: the mission's name, the main task, further ones", &ShowTasks};
const ScriptStep s_count{"countdown", "SECONDS WORD [ShootingRange]", "shows a countdown ending with this word",
                         &Count};
const ScriptStep s_progress{"progressBar", "ACTIVITY 0-1 TEXT [clock]", "shows an activity's progress bar",
                            &ShowProgress};
const ScriptStep s_talk{"talk", "CONVERSATION", "starts a conversation", &Talk};
const ScriptStep s_radio{"radio", "AUTHOR_TERM TERM", "plays a message over the radio", &CallOverRadio};
const ScriptStep s_open{"open", "WINDOW", "opens a window that seldom comes up in play", &OpenWindow};
const ScriptStep s_hint{"hint", "X Y TERM", "shows a hint at this point of the screen", &Hint};
const ScriptStep s_notify{"notify", "", "shows a notification", &Notify};
const ScriptStep s_offer{"offer", "PICTURE TERM [CASH]", "shows the window that offers an activity", &Offer};
const ScriptStep s_drift{"driftScore", "TEXT", "shows the score of a drift", &Drift};
const ScriptStep s_blink{"vignette", "", "makes the edge of the screen flash", &Blink};
const ScriptStep s_counter{"counter", "TEXT", "shows a counter with this text", &ShowCounter};

}  // namespace
}  // namespace game
