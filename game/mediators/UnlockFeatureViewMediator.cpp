#include "engine/loop/Clock.h"
#include "game/common/Binding.h"
#include "game/common/INeedInitialize.h"
#include "game/common/time/ITimeScaleService.h"
#include "game/mediators/ViewNavigationTrackingMediator.h"
#include "game/ui/binding/IUINavigator.h"
#include "game/ui/screens/battle/BattleScreenViewModel.h"
#include "game/ui/screens/districtProgression/DistrictProgressionViewModels.h"

namespace game {
namespace {

/// Shows a newly unlocked feature. The game is paused meanwhile, and the news can't be closed unread.
class UnlockFeatureViewMediator final : public AlsoImplements<ViewNavigationTrackingMediator, INeedInitialize> {
public:
    UnlockFeatureViewMediator(IWindowProvider* windowProvider, IUINavigator* uiNavigator,
                              ITimeScaleService* timeScaleService, IViewNavigationTrackingService* tracking)
        : AlsoImplements(tracking),
          _windowProvider(windowProvider),
          _uiNavigator(uiNavigator),
          _timeScaleService(timeScaleService) {}

    void Initialize() override {
        _viewModel = _windowProvider->GetScreen<UnlockFeatureScreenViewModel>();
        Follow(*_viewModel);
        _viewModel->Close.AddListener({this, &UnlockFeatureViewMediator::Close});
    }
    void Enable() override {
        ViewNavigationTrackingMediator::Enable();
        _timeScaleService->SetTimeScale(0);
        _viewModel->Show().Execute(nullptr);
        _enabledAt = Clock::RealTime();
    }
    /// Lets time run again, whatever hid the window.
    void Disable() override {
        ViewNavigationTrackingMediator::Disable();
        _timeScaleService->ResetTimeScale();
    }

private:
    void Close() {
        constexpr float DelayTimeLimit = 2;  // s
        if (Clock::RealTime() - _enabledAt < DelayTimeLimit) return;
        _uiNavigator->Show<BattleScreenViewModel>();
    }

    IWindowProvider* _windowProvider;
    IUINavigator* _uiNavigator;
    ITimeScaleService* _timeScaleService;
    UnlockFeatureScreenViewModel* _viewModel = nullptr;
    float _enabledAt = 0;  // s, unscaled
};

}  // namespace

BINDING(UnlockFeatureViewMediator) { builder.BindInterfacesTo<UnlockFeatureViewMediator>(); }

}  // namespace game
