/*
 * Declares the presenter that celebrates a finished activity and animates its cash. Showings may
 * overlap, so they are counted, while a single cancellation source serves the latest one. A change
 * of the current view cancels that source, which ties the cash animation to the player's
 * navigation.
 */
#pragma once
#include <string>

#include "engine/base/Subscription.h"
#include "engine/container/EntryPoints.h"
#include "engine/container/Implements.h"
#include "game/activities/results/IMissionCompletePopupPresenter.h"

namespace game {

class ICashViewDecorator;
class IContentService;
class IMissionCompletePopupConfig;
class IRewardForMissionViewModelFactory;
class IViewNavigationTrackingService;
struct IWindowProvider;
struct MissionPassedPopupViewModel;

/// Celebrates a completed activity. It ends early if the player opens any window.
class MissionCompletePopupPresenter final : public Implements<IMissionCompletePopupPresenter, IInitializable> {
public:
    MissionCompletePopupPresenter(IMissionCompletePopupConfig* missionCompletePopupConfig,
                                  IWindowProvider* windowProvider, ICashViewDecorator* cashViewDecorator,
                                  IRewardForMissionViewModelFactory* rewardForMissionViewModelFactory,
                                  IViewNavigationTrackingService* viewNavigationTrackingService,
                                  IContentService* contentService);
    void Initialize() override;
    Task<> Show(GameplayActivityType type, std::vector<std::shared_ptr<IContent>> rewards,
                CancellationToken token) override;
    // Stays true while an earlier showing is still adding its cash. If a second one starts
    // meanwhile, the count is 2, and both must end before this turns false.
    bool IsShowing() const override { return _showings > 0; }

private:
    Task<> StartAnimation(int cashAmount, CancellationToken token);
    // The name of the new view is ignored. Earlier showings that are still adding cash are not
    // reached, because the source belongs to the latest one.
    void OnCurrentViewChanged(const std::string&) { _cashCancellationTokenSource.Cancel(); }
    // This is no coroutine, so a reference to the list is enough here.
    void AddRewards(const std::vector<std::shared_ptr<IContent>>& rewards);
    void ClearRewards();

    IMissionCompletePopupConfig* _missionCompletePopupConfig;
    IWindowProvider* _windowProvider;
    ICashViewDecorator* _cashViewDecorator;
    IRewardForMissionViewModelFactory* _rewardForMissionViewModelFactory;
    IViewNavigationTrackingService* _viewNavigationTrackingService;
    IContentService* _contentService;
    Subscription _viewChanges;
    MissionPassedPopupViewModel* _viewModel = nullptr;
    int _showings = 0;                                // counts the latest one and those still adding their cash
    CancellationSource _cashCancellationTokenSource;  // of the latest showing
};

}  // namespace game
