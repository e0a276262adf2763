#include <utility>

#include "engine/ui/UiTransform.h"
#include "game/audio/GlobalAudioPlayer.h"
#include "game/common/Binding.h"
#include "game/common/INeedInitialize.h"
#include "game/common/statistics/Analytics.h"
#include "game/common/time/ITimeScaleService.h"
#include "game/mediators/ViewNavigationTrackingMediator.h"
#include "game/mediators/utility/ContentViewModelFactories.h"
#include "game/metagame/core/Contents.h"
#include "game/metagame/core/Resources.h"
#include "game/metagame/heroes/ICharacterSkinService.h"
#include "game/metagame/money/ICashViewDecorator.h"
#include "game/metagame/services/IGameStateStorage.h"
#include "game/metagame/shop/IDailyReward.h"
#include "game/metagame/shop/IDailyRewardProvider.h"
#include "game/metagame/shop/IDailyRewardService.h"
#include "game/metagame/state/GameState.h"
#include "game/ui/binding/IUINavigator.h"
#include "game/ui/map/MapViewModels.h"
#include "game/ui/notifications/IVisualNotificationsService.h"
#include "game/ui/notifications/VisualNotificationsList.h"
#include "game/ui/popups/dailyReward/DailyRewardViewModel.h"
#include "game/ui/popups/moveResource/MoveResourcePopupViewModel.h"
#include "game/ui/popups/rateUs/RateUsPopupViewModel.h"
#include "game/ui/screens/battle/BattleScreenViewModel.h"
#include "game/ui/screens/flow/FlowViewModels.h"
#include "game/ui/services/IViewAnchorProviderService.h"

// Windows that ask or tell the player something while the game is paused.

namespace game {
namespace {

class RateUsPopupViewMediator final : public AlsoImplements<ViewMediator, IInitializable> {
public:
    RateUsPopupViewMediator(IWindowProvider* windowProvider, ITimeScaleService* timeScaleService,
                            IGameStateStorage* gameStateStorage)
        : _windowProvider(windowProvider), _timeScaleService(timeScaleService), _gameStateStorage(gameStateStorage) {}
    void Initialize() override {
        _viewModel = _windowProvider->GetPopup<RateUsPopupViewModel>(true);
        Follow(*_viewModel);
        _viewModel->Close.AddListener({this, [this] { End("Close"); }});
        _viewModel->Send.AddListener({this, [this] {
                                          _gameStateStorage->Get()->RateUs.IsRatingSend = true;
                                          _gameStateStorage->Save();
                                          End("Send");
                                      }});
    }
    void Enable() override {
        _viewModel->Show().Execute(nullptr);
        Analytics::RateUsShown(_viewModel->Reason);
        _timeScaleService->SetTimeScale(0);
    }
    void Disable() override { _timeScaleService->ResetTimeScale(); }

private:
    void End(const char* reason) {
        Analytics::RateUsEnded(reason, _viewModel->Star);
        _viewModel->Hide().Execute(nullptr);
    }

    IWindowProvider* _windowProvider;
    ITimeScaleService* _timeScaleService;
    IGameStateStorage* _gameStateStorage;
    RateUsPopupViewModel* _viewModel = nullptr;
};

class NewFeatureUpdatePopupViewMediator final : public AlsoImplements<ViewNavigationTrackingMediator, INeedInitialize> {
public:
    NewFeatureUpdatePopupViewMediator(IWindowProvider* windowProvider, ITimeScaleService* timeScaleService,
                                      IViewNavigationTrackingService* tracking)
        : AlsoImplements(tracking), _windowProvider(windowProvider), _timeScaleService(timeScaleService) {}
    void Initialize() override {
        _viewModel = _windowProvider->GetPopup<NewFeatureUpdatePopupViewModel>(true);
        Follow(*_viewModel);
        for (ActionCommand* command : {&_viewModel->Back, &_viewModel->LookAtFeatureClick}) {
            command->AddListener({this, [this] { _viewModel->Hide().Execute(nullptr); }});
        }
    }
    void Enable() override {
        ViewNavigationTrackingMediator::Enable();
        _viewModel->Show().Execute(nullptr);
        _timeScaleService->SetTimeScale(0);
    }
    void Disable() override {
        ViewNavigationTrackingMediator::Disable();
        _timeScaleService->ResetTimeScale();
    }

private:
    IWindowProvider* _windowProvider;
    ITimeScaleService* _timeScaleService;
    NewFeatureUpdatePopupViewModel* _viewModel = nullptr;
};

class SelectPlayerGenderPopupViewMediator final
    : public AlsoImplements<ViewNavigationTrackingMediator, IInitializable> {
public:
    SelectPlayerGenderPopupViewMediator(IWindowProvider* windowProvider, IViewNavigationTrackingService* tracking,
                                        ICharacterSkinService* characterSkinService)
        : AlsoImplements(tracking), _windowProvider(windowProvider), _characterSkinService(characterSkinService) {}
    void Initialize() override {
        _viewModel = _windowProvider->GetScreen<SelectPlayerGenderPopupViewModel>();
        _viewModel->TryShow().AddListener({this, &SelectPlayerGenderPopupViewMediator::ShowView});
        _viewModel->SelectGender.AddListener(
            {this, [](const std::string& skinId) { Analytics::GenderSelected(GenderOf(skinId)); }});
        _viewModel->AcceptCharacter.AddListener({this, &SelectPlayerGenderPopupViewMediator::OnAccept});
    }

private:
    void ShowView(CompleteAction completeAction) {
        Enable();
        Analytics::GenderMenuOpen();
        _viewModel->Show().Execute(std::move(completeAction));
    }
    void OnAccept(std::string skinId) {
        const CharacterSkinId id(skinId);
        if (_characterSkinService->CanObtainSkin(id)) _characterSkinService->ObtainSkin(id);
        _characterSkinService->SelectSkin(id);
        Analytics::GenderConfirmed(GenderOf(skinId));
        _viewModel->Hide().Execute(nullptr);
    }
    /// "woman" for "woman_default".
    static std::string GenderOf(std::string skinId) {
        constexpr std::string_view Ending = "_default";
        for (std::size_t at; (at = skinId.find(Ending)) != std::string::npos;) skinId.erase(at, Ending.size());
        return skinId;
    }

    IWindowProvider* _windowProvider;
    ICharacterSkinService* _characterSkinService;
    SelectPlayerGenderPopupViewModel* _viewModel = nullptr;
};

class DailyRewardViewMediator final : public AlsoImplements<ViewNavigationTrackingMediator, INeedInitialize> {
public:
    DailyRewardViewMediator(IWindowProvider* windowProvider, IVisualNotificationsService* visualNotificationsService,
                            IViewAnchorProviderService* viewAnchorProviderService, IUINavigator* uiNavigator,
                            ICashViewDecorator* cashViewDecorator, IDailyRewardProvider* dailyRewardProvider,
                            IDailyRewardService* dailyRewardService, IViewNavigationTrackingService* tracking,
                            IContentItemViewModelFactory* contentItemViewModelFactory)
        : AlsoImplements(tracking),
          _windowProvider(windowProvider),
          _visualNotificationsService(visualNotificationsService),
          _viewAnchorProviderService(viewAnchorProviderService),
          _uiNavigator(uiNavigator),
          _cashViewDecorator(cashViewDecorator),
          _dailyRewardProvider(dailyRewardProvider),
          _dailyRewardService(dailyRewardService),
          _contentItemViewModelFactory(contentItemViewModelFactory) {}

    void Initialize() override {
        _dailyReward = &_dailyRewardProvider->Get();
        _moveResourceViewModel = _windowProvider->GetPopup<MoveResourcePopupViewModel>(true);
        _viewModel = _windowProvider->GetPopup<DailyRewardViewModel>(true);
        Follow(*_viewModel);
        _viewModel->Back.AddListener({this, &DailyRewardViewMediator::Back});
        _viewModel->Collect.AddListener({this, &DailyRewardViewMediator::Collect});
    }
    void Enable() override {
        ViewNavigationTrackingMediator::Enable();
        _viewModel->Show().Execute(nullptr);
        _viewModel->RewardViewModels.push_back(MakeShared<DailyRewardItemViewModel>());
        UpdateView();
        _viewModel->UpdateTimer.AddListener({this, &DailyRewardViewMediator::UpdateView});
        _viewModel->Refresh.Execute();
    }
    void Disable() override {
        ViewNavigationTrackingMediator::Disable();
        _visualNotificationsService->SetAmount(VisualNotificationsList::DailyRewardUpdate,
                                               _dailyReward->CanClaimDailyReward() ? 1 : 0);
        _viewModel->RewardViewModels.clear();
        _viewModel->UpdateTimer.RemoveListener({this, &DailyRewardViewMediator::UpdateView});
    }

private:
    void UpdateView() {
        if (!_dailyReward->DailyRewardTimer().IsStarted()) _dailyRewardService->RefreshDailyRewardTimer();
        _contentItemViewModelFactory->FillItemViewModel(*Item().ContentItemViewModel, _dailyReward->RewardItem());
        SetReady(_dailyReward->CanClaimDailyReward());
        _viewModel->RefreshTimer.SetValue(_dailyReward->DailyRewardTimer().RemainingTime());
    }
    /// The map may have opened it, and is still there.
    void Back() {
        _viewModel->Hide().Execute(nullptr);
        if (!_windowProvider->GetScreen<GameMenuViewModel>()->IsEnabled()) _uiNavigator->Show<BattleScreenViewModel>();
    }
    void Collect() {
        if (!IsEnabled() || !_dailyRewardService->CanClaimDailyReward()) return;
        const ContentItem claimed = _dailyRewardService->ClaimDailyReward();
        GlobalAudioPlayer::PlaySFX("Reward");
        if (auto* content = dynamic_cast<const ResourceContent*>(claimed.Content.get())) {
            if (dynamic_cast<const SafeCash*>(content->Resource.get()) != nullptr) Fly(*content->Resource);
            SetReady(false);
        }
        _viewModel->Refresh.Execute();
    }
    /// Sends the reward to its counter.
    void Fly(const IResource& resource) {
        const ContentItemViewModel& item = *Item().ContentItemViewModel;
        _moveResourceViewModel->MoveResources.Execute({.resourceIcon = item.IconSprite.Value(),
                                                       .sourcePoint = item.ViewTransform.Value(),
                                                       .targetPoint = _viewAnchorProviderService->Get(resource),
                                                       .amount = item.Amount.Value()},
                                                      {_cashViewDecorator, &ICashViewDecorator::AddSafeCash},
                                                      {_cashViewDecorator, &ICashViewDecorator::Reset});
    }
    DailyRewardItemViewModel& Item() const { return *_viewModel->RewardViewModels.front(); }
    void SetReady(bool isReady) {
        Item().IsReady.SetValue(isReady);
        _viewModel->IsReady.SetValue(isReady);
    }

    IWindowProvider* _windowProvider;
    IVisualNotificationsService* _visualNotificationsService;
    IViewAnchorProviderService* _viewAnchorProviderService;
    IUINavigator* _uiNavigator;
    ICashViewDecorator* _cashViewDecorator;
    IDailyRewardProvider* _dailyRewardProvider;
    IDailyRewardService* _dailyRewardService;
    IContentItemViewModelFactory* _contentItemViewModelFactory;
    IDailyReward* _dailyReward = nullptr;
    DailyRewardViewModel* _viewModel = nullptr;
    MoveResourcePopupViewModel* _moveResourceViewModel = nullptr;
};

}  // namespace

BINDING(RateUsPopupViewMediator) { builder.BindInterfacesTo<RateUsPopupViewMediator>(); }
BINDING(NewFeatureUpdatePopupViewMediator) { builder.BindInterfacesTo<NewFeatureUpdatePopupViewMediator>(); }
BINDING(SelectPlayerGenderPopupViewMediator) { builder.BindInterfacesTo<SelectPlayerGenderPopupViewMediator>(); }
BINDING(DailyRewardViewMediator) { builder.BindInterfacesTo<DailyRewardViewMediator>(); }

}  // namespace game
