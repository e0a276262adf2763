/*
 * Registers the popups that follow the loading of the game and implements the actions declared in
 * the header. Each Trigger is a coroutine whose end tells the queue that the next action may run.
 * Where an action has to wait for the player, it awaits a task source that a window or ad callback
 * completes later.
 */
#include "game/activities/triggers/TriggerableActions.h"

#include "engine/program/Application.h"
#include "game/common/Binding.h"
#include "game/common/INeedInitialize.h"
#include "game/common/statistics/Analytics.h"
#include "game/metagame/services/IAdsService.h"
#include "game/metagame/services/IGameStateStorage.h"
#include "game/metagame/shop/IDailyReward.h"
#include "game/metagame/shop/IDailyRewardProvider.h"
#include "game/metagame/shop/IDailyRewardService.h"
#include "game/metagame/state/GameState.h"
#include "game/ui/popups/dailyReward/DailyRewardViewModel.h"
#include "game/ui/screens/flow/FlowViewModels.h"

namespace game {
namespace {

// Registration only stores how to make the actions; the objects are created when the queue is
// triggered. The order of the two calls doesn't matter, because their priorities, 9 and 1, differ.
class TriggerableActionsInitializer final : public Implements<INeedInitialize> {
public:
    explicit TriggerableActionsInitializer(ITriggerableActionsQueueController* actionsQueueController)
        : _actionsQueueController(actionsQueueController) {}
    void Initialize() override {
        _actionsQueueController->RegisterAction<ShowNewFeatureUpdatePopup>(TriggerableActionTriggerType::GameLoaded);
        _actionsQueueController->RegisterAction<ShowDailyRewardsPopup>(TriggerableActionTriggerType::GameLoaded);
    }

private:
    ITriggerableActionsQueueController* _actionsQueueController;
};

}  // namespace

BINDING(TriggerableActionsInitializer) { builder.BindInterfacesTo<TriggerableActionsInitializer>(); }

// Without a window there is nothing to wait for, so the task finishes at once instead of holding
// up the queue.
Task<> ShowWindowAction::UntilHidden(IWindowViewModelBase* window) {
    if (window == nullptr) co_return;
    // Kept in a field because OnHide isn't told which window was hidden, yet needs it to remove
    // the listener.
    _window = window;
    _window->Hide().AddListener({this, &ShowWindowAction::OnHide});
    co_await _isHidden.GetTask();
}
void ShowWindowAction::OnHide(CompleteAction) {
    // The listener goes at the first hide, so hiding the window again later doesn't call into an
    // action that is already over.
    _window->Hide().RemoveListener({this, &ShowWindowAction::OnHide});
    _isHidden.TrySetResult();
}

/// Marked as seen before the window opens, in case the player closes the game while it is shown.
Task<> ShowNewFeatureUpdatePopup::Trigger() {
    GameState& state = *_gameStateStorage->Get();
    // A player who has seen the screen costs the queue no waiting and the state no extra save.
    if (state.IsNewFeatureScreenShown) co_return;
    state.IsNewFeatureScreenShown = true;
    _gameStateStorage->Save();
    auto* popup = _windowProvider->ShowPopup<NewFeatureUpdatePopupViewModel>();
    popup->Show().Execute(nullptr);
    co_await UntilHidden(popup);
}

Task<> ShowDailyRewardsPopup::Trigger() {
    // The wait for the first reward starts with the first game.
    if (!_dailyRewardProvider->Get().DailyRewardTimer().IsStarted()) _dailyRewardService->RefreshDailyRewardTimer();
    // Checked after the timer has been started above, so that a first game is judged with a
    // running timer.
    if (_dailyRewardService->CanClaimDailyReward()) _windowProvider->ShowPopup<DailyRewardViewModel>();
    // Makes this function a coroutine, as it awaits nothing; without it, a Task would have to be
    // returned explicitly.
    co_return;
}

Task<> AbstractShowInterstitial::Trigger() {
    const game::InterstitialPlacementName placementName = InterstitialPlacementName();
    const std::string placement(placementName.Text());
    // Reported before the network check, so attempts made offline are counted too, followed by a
    // failure with an empty ad unit id.
    Analytics::AdWatchTriggered(placement, false, _adsService->IsInterstitialReady());
    if (!Application::HasNetwork()) {
        Analytics::AdWatchFailed("", placement, false, "NoInternet");
        co_return;
    }
    // Both callbacks hold their own copy of the placement text, as they run after this point, and
    // both complete the same source, so a failed ad releases the queue just as a closed one does.
    const AdEvent onClose{this, [this, placement](const std::string& adUnitId) {
                              Analytics::AdWatched(adUnitId, placement, false);
                              _isOver.TrySetResult();
                          }};
    const AdFailed onFail{this, [this, placement](const std::string& adUnitId, const std::string& reason) {
                              Analytics::AdWatchFailed(adUnitId, placement, false, reason);
                              _isOver.TrySetResult();
                          }};
    if (_adsService->ShowInterstitial(onClose, onFail, placementName) == ShowAdResult::NotReady) {
        _adsService->LoadInterstitial();
    }
    co_await _isOver.GetTask();
}

}  // namespace game
