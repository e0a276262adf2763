#include <utility>

#include "engine/container/EntryPoints.h"
#include "engine/loop/Clock.h"
#include "game/common/Binding.h"
#include "game/common/INeedInitialize.h"
#include "game/metagame/shop/IDailyReward.h"
#include "game/metagame/shop/IDailyRewardProvider.h"
#include "game/ui/binding/IWindowProvider.h"
#include "game/ui/map/MapViewModels.h"
#include "game/ui/notifications/IVisualNotificationsService.h"
#include "game/ui/notifications/NoticePopupViewModels.h"
#include "game/ui/notifications/NotificationConfig.h"
#include "game/ui/notifications/VisualNotificationsList.h"
#include "game/ui/popups/dailyReward/DailyRewardViewModel.h"

namespace game {
namespace {

/// The gift beside the map, and the badge that points to it once a reward is ready.
class DailyRewardButtonMediator final : public Implements<INeedInitialize, ITickable> {
public:
    DailyRewardButtonMediator(IWindowProvider* windowProvider, IDailyRewardProvider* dailyRewardProvider,
                              IVisualNotificationsService* visualNotificationsService)
        : _windowProvider(windowProvider),
          _dailyRewardProvider(dailyRewardProvider),
          _visualNotificationsService(visualNotificationsService) {}

    void Initialize() override {
        _menu = _windowProvider->GetScreen<GameMenuViewModel>();
        MainScreenDailyRewardViewModel& button = *_menu->DailyReward;
        button.IsActive.SetValue(true);
        button.Click.AddListener({this, [this] { _windowProvider->ShowPopup<DailyRewardViewModel>(); }});
        button.UpdateTimer.AddListener({this, [this, &button] { button.TimeLeft.SetValue(Reward().RemainingTime()); }});
    }
    void Tick() override {
        if (_menu == nullptr) return;  // the game is still starting
        const bool isOpen = _menu->IsEnabled(), wasOpen = std::exchange(_wasOpen, isOpen);
        if (isOpen && !wasOpen) _menu->DailyReward->StartTimer.Execute();
        if (Clock::RealTime() < _nextLook) return;
        _nextLook = Clock::RealTime() + 1;
        const bool isReady = _dailyRewardProvider->Get().CanClaimDailyReward();
        _hasWaited = _hasWaited || !isReady;
        if (_menu->DailyReward->IsReady.Value() == isReady) return;  // the window may have updated it already
        _menu->DailyReward->IsReady.SetValue(isReady);
        _visualNotificationsService->SetAmount(VisualNotificationsList::DailyRewardUpdate, isReady ? 1 : 0);
        if (isReady && _hasWaited && !isOpen) TellPlayer();
    }

private:
    /// During play only: a reward that was already due at the start opens its own window.
    void TellPlayer() {
        _windowProvider->ShowPopup<NotificationPopupViewModel>()->Setup.Execute(
            NotificationPopupPositionType::MiddleRight, NotificationTextType::DailyReward);
    }
    ITimer& Reward() const { return _dailyRewardProvider->Get().DailyRewardTimer(); }

    IWindowProvider* _windowProvider;
    IDailyRewardProvider* _dailyRewardProvider;
    IVisualNotificationsService* _visualNotificationsService;
    GameMenuViewModel* _menu = nullptr;
    float _nextLook = 0;  // s, unscaled
    bool _wasOpen = false;
    bool _hasWaited = false;  // a reward was still to come in this run
};

}  // namespace

BINDING(DailyRewardButtonMediator) { builder.BindInterfacesTo<DailyRewardButtonMediator>(); }

}  // namespace game
