/*
 * Shows the cash carried through the city against its limit, and takes a click on it as a wish to
 * go home. Two figures are followed: the decorator's, which drives the counter and its highlight,
 * and the service's owned cash, whose changes TellLoss measures from _owned. The canvas is turned
 * off in the safe house and during a challenge. Subscriptions last from Enable to Disable, while
 * the click listener and the limit shown are set once in Initialize.
 */
#include <algorithm>
#include <utility>

#include "engine/scene/Transform.h"
#include "engine/ui/UiTransform.h"
#include "game/activities/repositioning/IPlayerRepositioningService.h"
#include "game/activities/safehouse/ISafeHouseService.h"
#include "game/audio/GlobalAudioPlayer.h"
#include "game/common/Binding.h"
#include "game/common/INeedInitialize.h"
#include "game/mediators/ViewMediator.h"
#include "game/metagame/configuration/IGameFeaturesConfiguration.h"
#include "game/metagame/core/Resources.h"
#include "game/metagame/money/ICashViewDecorator.h"
#include "game/metagame/money/ICashViewService.h"
#include "game/metagame/progress/IGlobalActivitiesProvider.h"
#include "game/ui/binding/IWindowProvider.h"
#include "game/ui/popups/cash/CashPopupViewModels.h"
#include "game/ui/services/IUIHintsService.h"
#include "game/ui/services/IViewAnchorProviderService.h"
#include "game/units/player/IHeroRules.h"

namespace game {
namespace {

class CityCashPopupViewMediator final : public AlsoImplements<ViewMediator, INeedInitialize> {
public:
    CityCashPopupViewMediator(IWindowProvider* windowProvider, ICashViewDecorator* cashViewDecorator,
                              ICashViewService* cashViewService, ISafeHouseStatusProvider* safeHouseStatusProvider,
                              IPlayerRepositioningService* playerRepositioningService,
                              IGameFeaturesConfiguration* gameFeaturesConfiguration,
                              IGlobalActivitiesProvider* globalActivitiesProvider, IHeroRules* heroRules,
                              IUIHintsService* hintService, IViewAnchorProviderService* anchors)
        : _windowProvider(windowProvider),
          _cashViewDecorator(cashViewDecorator),
          _cashViewService(cashViewService),
          _safeHouseStatusProvider(safeHouseStatusProvider),
          _playerRepositioningService(playerRepositioningService),
          _gameFeaturesConfiguration(gameFeaturesConfiguration),
          _globalActivitiesProvider(globalActivitiesProvider),
          _heroRules(heroRules),
          _hintService(hintService),
          _anchors(anchors) {}

    void Initialize() override {
        _viewModel = _windowProvider->GetPopup<CityCashPopupViewModel>(true);
        Follow(*_viewModel);
        _viewModel->OnPopupClicked.AddListener({this, &CityCashPopupViewMediator::GoHome});
        // Set this once, whereas UpdateCash asks for the limit on each call; the two agree as long
        // as the configuration keeps its value.
        _viewModel->MaxCash.SetValue(_gameFeaturesConfiguration->CityCashLimit());
    }
    void Enable() override {
        _disposables.Add(
            _safeHouseStatusProvider->IsInSafeHouse().Subscribe({this, [this](bool) { UpdateVisibility(); }}));
        _disposables.Add(_globalActivitiesProvider->IsChallengeRunning().Subscribe(
            {this, [this](const std::optional<bool>&) { UpdateVisibility(); }}));
        _disposables.Add(_cashViewDecorator->Cash().Subscribe({this, [this](int cash) { UpdateCash(cash); }}));
        // Read before subscribing, so that changes are measured from now. If 300 was owned at the
        // last Disable and 200 is owned at this Enable, the 100 spent in between isn't reported as
        // a loss.
        _owned = _cashViewService->Cash().Value();
        _disposables.Add(_cashViewService->Cash().SubscribeToChanges({this, [this](int cash) { TellLoss(cash); }}));
        _viewModel->Show().Execute(nullptr);
    }
    void Disable() override { _disposables.Clear(); }

private:
    // Three outcomes: the hero goes home, he is refused with a sound and a hint, or nothing
    // happens because neither act is allowed. The move is started and not waited for.
    void GoHome() {
        if (_heroRules->May(HeroAct::GoHome)) {
            _playerRepositioningService->MoveToSafeHouse(SafeHouseEnterReason::ButtonPressed).Forget();
        } else if (_heroRules->May(HeroAct::EnterRing)) {  // he could go home if nobody were after him
            GlobalAudioPlayer::PlaySFX("Denied");
            constexpr float Below = 190;  // pixels of the layout; above the counter there is no room
            // The amount is 0 because no cash moves here; the anchor is needed just to place the
            // hint.
            const UiTransform* counter = _anchors->Get(Cash(0));
            _hintService->Show(
                counter == nullptr ? Vector3{0} : counter->Position() - Vector3{0, Below, 0} * counter->WorldScale(),
                "ui_hint_message/NotHomeYet");
        }
    }
    // Reads both sources anew instead of taking the value passed to the listener, so either one
    // may change first. A challenge state that has no value yet counts as no challenge.
    void UpdateVisibility() {
        _viewModel->IsCanvasDisabled.SetValue(_safeHouseStatusProvider->IsInSafeHouse().Value() ||
                                              _globalActivitiesProvider->IsChallengeRunning().Value().value_or(false));
    }
    /// The counter also drops while found cash flies to it, so only a change in owned cash is a loss.
    void TellLoss(int cash) {
        // std::exchange returns the old amount and stores the new one: going from 200 to 150 gives
        // 50 and leaves _owned at 150 for the next comparison.
        const int lost = std::exchange(_owned, cash) - cash;
        if (lost != 0) _viewModel->ShowLoss.Execute(lost);
    }
    void UpdateCash(int cash) {
        const int limit = _gameFeaturesConfiguration->CityCashLimit();
        // With a limit of 1000, cash of 1200 shows as 1000. The highlight uses the uncapped amount
        // and starts at the limit itself: 999 is plain, 1000 is highlighted.
        _viewModel->CurrentCash.SetValue(std::min(cash, limit));
        _viewModel->IsPopupHighlighted.SetValue(cash >= limit);
    }

    IWindowProvider* _windowProvider;
    ICashViewDecorator* _cashViewDecorator;
    ICashViewService* _cashViewService;
    ISafeHouseStatusProvider* _safeHouseStatusProvider;
    IPlayerRepositioningService* _playerRepositioningService;
    IGameFeaturesConfiguration* _gameFeaturesConfiguration;
    IGlobalActivitiesProvider* _globalActivitiesProvider;
    IHeroRules* _heroRules;
    IUIHintsService* _hintService;
    IViewAnchorProviderService* _anchors;
    CityCashPopupViewModel* _viewModel = nullptr;
    // Owned cash at the last change seen, or at Enable; not the counter's figure.
    int _owned = 0;
    Subscriptions _disposables;
};

}  // namespace

BINDING(CityCashPopupViewMediator) { builder.BindInterfacesTo<CityCashPopupViewMediator>(); }

}  // namespace game
