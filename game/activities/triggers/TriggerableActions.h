/*
 * Declares the actions that the queue can run at moments of the game: popups, screens and
 * interstitial ads. ShowWindowAction and AbstractShowInterstitial hold the waiting, and the
 * classes derived from them choose what to show. Their task sources are not reset, so each run
 * needs a new object, which the queue gets by calling its factories on every trigger.
 */
#pragma once
#include "engine/container/Implements.h"
#include "game/activities/triggers/ITriggerableActionsQueueController.h"
#include "game/common/Ids.h"
#include "game/ui/binding/IUINavigator.h"

namespace game {

// Only pointers to these services are stored here, so declarations are enough; the source file
// includes the full types.
class IAdsService;
class IDailyRewardProvider;
class IDailyRewardService;
class IGameStateStorage;

/// Shows a window and finishes when it is hidden.
class ShowWindowAction : public Implements<ITriggerableAction> {
protected:
    // Derived classes show the window themselves and pass it in; null is allowed and ends the wait
    // at once.
    Task<> UntilHidden(IWindowViewModelBase* window);

private:
    void OnHide(CompleteAction);

    // Not owned; stays null until UntilHidden gets a window.
    IWindowViewModelBase* _window = nullptr;
    TaskSource<> _isHidden;
};

/// Shows what is new, once, to players who started before the update.
class ShowNewFeatureUpdatePopup final : public ShowWindowAction {
public:
    ShowNewFeatureUpdatePopup(IWindowProvider* windowProvider, IGameStateStorage* gameStateStorage)
        : _windowProvider(windowProvider), _gameStateStorage(gameStateStorage) {}
    // The queue runs higher numbers first, so this popup is closed before the daily rewards, with
    // priority 1, are considered.
    int Priority() const override { return 9; }
    Task<> Trigger() override;

private:
    IWindowProvider* _windowProvider;
    IGameStateStorage* _gameStateStorage;
};

/// Shows the daily rewards, without waiting until they are closed.
class ShowDailyRewardsPopup final : public Implements<ITriggerableAction> {
public:
    ShowDailyRewardsPopup(IWindowProvider* windowProvider, IDailyRewardService* dailyRewardService,
                          IDailyRewardProvider* dailyRewardProvider)
        : _windowProvider(windowProvider),
          _dailyRewardService(dailyRewardService),
          _dailyRewardProvider(dailyRewardProvider) {}
    int Priority() const override { return 1; }
    Task<> Trigger() override;

private:
    IWindowProvider* _windowProvider;
    IDailyRewardService* _dailyRewardService;
    IDailyRewardProvider* _dailyRewardProvider;
};

/// Shows an ad and finishes when it is closed or couldn't be shown.
class AbstractShowInterstitial : public Implements<ITriggerableAction> {
public:
    explicit AbstractShowInterstitial(IAdsService* adsService) : _adsService(adsService) {}
    // Comes after the popups with priorities 9 and 1 if registered for the same moment.
    int Priority() const override { return 0; }
    Task<> Trigger() override;

protected:
    // Asked for once at the start of each Trigger. The type is written with game:: because inside
    // the class the method of the same name hides it.
    virtual game::InterstitialPlacementName InterstitialPlacementName() const = 0;

private:
    IAdsService* _adsService;
    // Completed by the close or the fail callback of the ad.
    TaskSource<> _isOver;
};
// Takes the placement as a constructor argument, so a new placement needs no new subclass.
class ShowInterstitialTriggerableAction final : public AbstractShowInterstitial {
public:
    ShowInterstitialTriggerableAction(IAdsService* adsService, game::InterstitialPlacementName placementName)
        : AbstractShowInterstitial(adsService), _placementName(placementName) {}

protected:
    game::InterstitialPlacementName InterstitialPlacementName() const override { return _placementName; }

private:
    game::InterstitialPlacementName _placementName;
};

// Waits for any popup type that can be passed as an IWindowViewModelBase pointer. Trigger isn't a
// coroutine itself: it shows the popup during the call and hands on the task of UntilHidden.
template <class Popup> class ShowPopupAction : public ShowWindowAction {
public:
    explicit ShowPopupAction(IWindowProvider* windowProvider) : _windowProvider(windowProvider) {}
    int Priority() const override { return 0; }
    Task<> Trigger() override { return UntilHidden(_windowProvider->ShowPopup<Popup>()); }

private:
    IWindowProvider* _windowProvider;
};
// Does the same for a full screen, which is opened by the navigator instead of the window
// provider.
template <class Screen> class ShowScreenAction : public ShowWindowAction {
public:
    explicit ShowScreenAction(IUINavigator* uiNavigator) : _uiNavigator(uiNavigator) {}
    int Priority() const override { return 0; }
    Task<> Trigger() override { return UntilHidden(_uiNavigator->Show<Screen>()); }

private:
    IUINavigator* _uiNavigator;
};

}  // namespace game
