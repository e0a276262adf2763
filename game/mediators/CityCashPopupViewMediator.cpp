#include <algorithm>

#include "game/activities/repositioning/IPlayerRepositioningService.h"
#include "game/activities/safehouse/ISafeHouseService.h"
#include "game/common/Binding.h"
#include "game/common/INeedInitialize.h"
#include "game/mediators/IViewMediator.h"
#include "game/metagame/configuration/IGameFeaturesConfiguration.h"
#include "game/metagame/money/ICashViewDecorator.h"
#include "game/metagame/progress/IGlobalActivitiesProvider.h"
#include "game/ui/binding/IWindowProvider.h"
#include "game/ui/popups/cash/CashPopupViewModels.h"

namespace game {
namespace {

class CityCashPopupViewMediator final : public Implements<IViewMediator, INeedInitialize> {
public:
    CityCashPopupViewMediator(IWindowProvider* windowProvider, ICashViewDecorator* cashViewDecorator,
                              ISafeHouseStatusProvider* safeHouseStatusProvider,
                              IPlayerRepositioningService* playerRepositioningService,
                              IGameFeaturesConfiguration* gameFeaturesConfiguration,
                              IGlobalActivitiesProvider* globalActivitiesProvider)
        : _windowProvider(windowProvider),
          _cashViewDecorator(cashViewDecorator),
          _safeHouseStatusProvider(safeHouseStatusProvider),
          _playerRepositioningService(playerRepositioningService),
          _gameFeaturesConfiguration(gameFeaturesConfiguration),
          _globalActivitiesProvider(globalActivitiesProvider) {}

    void Initialize() override {
        _viewModel = _windowProvider->GetPopup<CityCashPopupViewModel>(true);
        _viewModel->TryShow().AddListener({this, [this](CompleteAction) { Enable(); }});
        _viewModel->Hide().AddListener({this, [this](CompleteAction) { Disable(); }});
        _viewModel->OnPopupClicked.AddListener(
            {this,
             [this] { _playerRepositioningService->MoveToSafeHouse(SafeHouseEnterReason::ButtonPressed).Forget(); }});
        _viewModel->MaxCash.SetValue(_gameFeaturesConfiguration->CityCashLimit());
    }
    void Enable() override {
        _disposables.Clear();
        _disposables.Add(
            _safeHouseStatusProvider->IsInSafeHouse().Subscribe({this, [this](bool) { UpdateVisibility(); }}));
        _disposables.Add(_globalActivitiesProvider->IsChallengeRunning().Subscribe(
            {this, [this](const std::optional<bool>&) { UpdateVisibility(); }}));
        _disposables.Add(_cashViewDecorator->Cash().Subscribe({this, [this](int cash) { UpdateCash(cash); }}));
        _viewModel->Show().Execute(nullptr);
    }
    void Disable() override { _disposables.Clear(); }

private:
    void UpdateVisibility() {
        _viewModel->IsCanvasDisabled.SetValue(_safeHouseStatusProvider->IsInSafeHouse().Value() ||
                                              _globalActivitiesProvider->IsChallengeRunning().Value().value_or(false));
    }
    void UpdateCash(int cash) {
        const int limit = _gameFeaturesConfiguration->CityCashLimit();
        _viewModel->CurrentCash.SetValue(std::min(cash, limit));
        _viewModel->IsPopupHighlighted.SetValue(cash >= limit);
    }

    IWindowProvider* _windowProvider;
    ICashViewDecorator* _cashViewDecorator;
    ISafeHouseStatusProvider* _safeHouseStatusProvider;
    IPlayerRepositioningService* _playerRepositioningService;
    IGameFeaturesConfiguration* _gameFeaturesConfiguration;
    IGlobalActivitiesProvider* _globalActivitiesProvider;
    CityCashPopupViewModel* _viewModel = nullptr;
    Subscriptions _disposables;
};

}  // namespace

BINDING(CityCashPopupViewMediator) { builder.BindInterfacesTo<CityCashPopupViewMediator>(); }

}  // namespace game
