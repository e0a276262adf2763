/*
 * Shows income as cash that flies from the popup's spawn anchor to the cash counter. A reward
 * claimed in the popup and loot picked up in the street both end in LetFly, which adds to
 * _flyingAmount and tells the popup's view model. When that raises PlayCollectEffect,
 * VisualizeCollectResource takes the whole sum and hands it to the move-resource popup, which
 * reports shares back to Count. The counter is the decorator's figure and may trail the owned cash
 * that the service reports; Count closes that gap. Initialize must run before Enable, since it
 * fetches both view models.
 */
#include <algorithm>
#include <utility>

#include "engine/ui/UiTransform.h"
#include "game/common/Binding.h"
#include "game/common/INeedInitialize.h"
#include "game/common/SignalBus.h"
#include "game/common/configs/ConfigProviderService.h"
#include "game/common/signals/Signals.h"
#include "game/mediators/ViewMediator.h"
#include "game/metagame/core/Contents.h"
#include "game/metagame/core/Resources.h"
#include "game/metagame/entities/Game.h"
#include "game/metagame/money/ICashViewDecorator.h"
#include "game/metagame/money/ICashViewService.h"
#include "game/metagame/money/ResourceFlowEvent.h"
#include "game/metagame/services/IGameStateStorage.h"
#include "game/metagame/shop/IContentService.h"
#include "game/ui/binding/IWindowProvider.h"
#include "game/ui/common/ResourcesViewSettings.h"
#include "game/ui/popups/moveResource/MoveResourcePopupViewModel.h"
#include "game/ui/screens/flow/FlowViewModels.h"
#include "game/ui/services/IViewAnchorProviderService.h"
#include "game/units/IUnit.h"
#include "game/units/animator/IUnitAnimator.h"
#include "game/units/player/IPlayerProvider.h"

namespace game {
namespace {

/// Cash earned in the street: the player owns it at once, but it is only counted when it has flown to the counter.
class CashIncomeViewMediator final : public AlsoImplements<ViewMediator, INeedInitialize> {
public:
    CashIncomeViewMediator(IWindowProvider* windowProvider, IPlayerProvider* playerProvider,
                           ICashViewDecorator* cashViewDecorator, ICashViewService* cashViewService,
                           IConfigProviderService* configProviderService,
                           IViewAnchorProviderService* uiAnchorProviderService, IContentService* contentService,
                           IGameStateStorage* gameStateStorage, SignalBus* signalBus)
        : _windowProvider(windowProvider),
          _playerProvider(playerProvider),
          _cashViewDecorator(cashViewDecorator),
          _cashViewService(cashViewService),
          _configProviderService(configProviderService),
          _uiAnchorProviderService(uiAnchorProviderService),
          _contentService(contentService),
          _gameStateStorage(gameStateStorage),
          _signalBus(signalBus) {}

    void Initialize() override {
        _moveResourceViewModel = _windowProvider->GetPopup<MoveResourcePopupViewModel>(true);
        _viewModel = _windowProvider->GetPopup<CashIncomeViewModel>(true);
        Follow(*_viewModel);
        _viewModel->PlayCollectEffect.AddListener({this, &CashIncomeViewMediator::VisualizeCollectResource});
        _viewModel->CollectReward.AddListener({this, &CashIncomeViewMediator::CollectReward});
        // During a cutscene, other things are shown over the hero's head.
        auto* scene = _windowProvider->GetScreen<ChallengeCutsceneScreenModel>();
        scene->TryShow().AddListener({this, [this](CompleteAction) { _viewModel->MakeInvisible().Execute(); }});
        scene->Hide().AddListener({this, [this](CompleteAction) { _viewModel->MakeVisible().Execute(); }});
        // Subscribed here and not in Enable, so loot is noticed while the popup is closed too;
        // OnLootCollected then asks for the popup itself.
        _signalBus->Subscribe<LootCollectedSignal>({this, &CashIncomeViewMediator::OnLootCollected});
    }
    void Enable() override {
        _viewModel->Show().Execute(nullptr);
        _spawns = _playerProvider->OnSpawnPlayer().Subscribe({this, &CashIncomeViewMediator::SetPlayer});
    }
    void Disable() override { _spawns.End(); }

private:
    // The head bone belongs to one unit, so it is looked up again for a new player and before each
    // flight.
    void SetPlayer(IUnit* unit) { _viewModel->PlayerHeadPosition.SetValue(unit->Animator()->GetBone(HumanBone::Head)); }
    void CollectReward() {
        const int amount = _viewModel->CashRewardAmount;
        Game game(_gameStateStorage->Get());
        const std::shared_ptr<IContent> content = std::make_shared<ResourceContent>(std::make_shared<Cash>(amount));
        // The grant comes before the flight: Count adds no more than owned cash exceeds the
        // counter by, so cash not yet owned would have nothing to fill.
        _contentService->ApplyContent(game, content, {ResourceFlowEvent::CashIncome, ""});
        LetFly(amount);
    }
    /// Cash picked up in the street is already granted and counted: it is taken off the counter and added back as it
    /// flies there.
    void OnLootCollected(const LootCollectedSignal& signal) {
        // A dynamic_cast of a null pointer gives null, so a signal without a reward ends at the
        // check below, just like a reward that isn't cash.
        const auto* content = dynamic_cast<const ResourceContent*>(signal.Reward);
        const auto* cash = content == nullptr ? nullptr : dynamic_cast<const Cash*>(content->Resource.get());
        if (cash == nullptr || cash->Amount() <= 0 || !_playerProvider->IsPlayerExist()) return;
        _viewModel->TryShow().Execute(nullptr);
        // Lowered before the flight to open the gap that Count fills. With 150 owned and shown,
        // loot of 50 drops the counter to 100, and shares of 20 and 30 bring it back to 150.
        _cashViewDecorator->AddCash(-cash->Amount());
        LetFly(cash->Amount());
    }
    void LetFly(int amount) {
        _flyingAmount += amount;
        SetPlayer(_playerProvider->Player());
        _viewModel->VisualizeCashIncome.Execute(amount);
    }
    /// Several incomes may have been added up.
    void VisualizeCollectResource() {
        // Taking the sum and clearing it in one step keeps the same cash from flying twice:
        // incomes of 30 and 20 leave as one flight of 50, and the next income starts again from 0.
        const int amount = std::exchange(_flyingAmount, 0);
        MoveResourcesConfig config;
        config.amount = amount;
        config.sourcePoint = _viewModel->CashSpawnAnchor.Value();
        config.targetPoint = _uiAnchorProviderService->Get(Cash(amount));
        config.resourceIcon = _configProviderService->Get<ResourcesViewSettings>()->GetIcon(
            ResourceContent(std::make_shared<Cash>(amount)));
        // Count receives the shares one by one; the other callback resets the decorator, so no
        // difference left by rounding or a loss has to be settled here.
        _moveResourceViewModel->MoveResources.Execute(config, {this, &CashIncomeViewMediator::Count},
                                                      {this, [this] { _cashViewDecorator->Reset(); }});
    }

    /// Cash lost while it was flying doesn't arrive.
    void Count(int share) {
        // With 120 owned and 100 shown, 20 is missing, so a share of 25 adds just 20. If the
        // counter is above the owned cash, missing is negative and the counter goes down instead.
        const int missing = _cashViewService->Cash().Value() - _cashViewDecorator->Cash().Value();
        _cashViewDecorator->AddCash(std::min(share, missing));
    }

    IWindowProvider* _windowProvider;
    IPlayerProvider* _playerProvider;
    // Lives from Enable to Disable, unlike the listeners added in Initialize.
    Subscription _spawns;
    ICashViewDecorator* _cashViewDecorator;
    ICashViewService* _cashViewService;
    IConfigProviderService* _configProviderService;
    IViewAnchorProviderService* _uiAnchorProviderService;
    IContentService* _contentService;
    IGameStateStorage* _gameStateStorage;
    SignalBus* _signalBus;
    MoveResourcePopupViewModel* _moveResourceViewModel = nullptr;
    CashIncomeViewModel* _viewModel = nullptr;
    int _flyingAmount = 0;  // granted, but not flying yet
};

}  // namespace

BINDING(CashIncomeViewMediator) { builder.BindInterfacesTo<CashIncomeViewMediator>(); }

}  // namespace game
