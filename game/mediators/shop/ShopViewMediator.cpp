/*
 * Runs the shop screen: opens it on an input action, stops the game behind it and switches between
 * its main tabs. Initialize attaches the listeners that outlast a single showing; Enable and
 * Disable bracket one showing and set the cash popup, drag threshold and time scale for the shop
 * and back again. Tab presses, OpenTab and StepTab all end in OnTabSelected, which turns the old
 * tab off and the new one on through Select. These methods share _currentTab, which has to point
 * into the model's tab list that BuildTabs remakes in Enable.
 */
#include "game/common/Binding.h"
#include "game/common/INeedInitialize.h"
#include "game/common/assets/AssetDatabase.h"
#include "game/common/configs/ConfigProviderService.h"
#include "game/common/input/DragThresholdUtil.h"
#include "game/common/input/IInputService.h"
#include "game/common/input/InputActionId.h"
#include "game/common/statistics/Analytics.h"
#include "game/common/time/ITimeScaleService.h"
#include "game/mediators/ViewNavigationTrackingMediator.h"
#include "game/mediators/shop/ShopHelpers.h"
#include "game/metagame/configuration/IGameFeaturesConfiguration.h"
#include "game/metagame/money/ICashViewDecorator.h"
#include "game/metagame/services/IAdsService.h"
#include "game/ui/binding/IUINavigator.h"
#include "game/ui/popups/cash/CashPopupViewModels.h"
#include "game/ui/screens/battle/BattleScreenViewModel.h"
#include "game/ui/screens/shop/IUnitStand.h"
#include "game/ui/screens/shop/ShopViewModels.h"
#include "game/ui/services/RenderGameOnViewsConfig.h"
#include "game/units/player/IHeroRules.h"

namespace game {
namespace {

/// The shop as a whole: its main tabs and the paused game behind it. Each tab has its own mediator.
class ShopViewMediator final : public AlsoImplements<ViewNavigationTrackingMediator, INeedInitialize> {
public:
    ShopViewMediator(IUnitStand* unitStand, IWindowProvider* windowProvider, ITimeScaleService* timeScaleService,
                     IUINavigator* uiNavigator, IConfigProviderService* configProviderService,
                     IAssetDatabase* assetDatabase, ICashViewDecorator* cashViewDecorator,
                     IViewNavigationTrackingService* tracking, IGameFeaturesConfiguration* gameFeaturesConfiguration,
                     IInputService* inputService, IAdsProvider* adsProvider, IHeroRules* heroRules)
        : AlsoImplements(tracking),
          _unitStand(unitStand),
          _windowProvider(windowProvider),
          _timeScaleService(timeScaleService),
          _uiNavigator(uiNavigator),
          _configProviderService(configProviderService),
          _assetDatabase(assetDatabase),
          _cashViewDecorator(cashViewDecorator),
          _gameFeaturesConfiguration(gameFeaturesConfiguration),
          _inputService(inputService),
          _adsProvider(adsProvider),
          _heroRules(heroRules) {}

    // Has to run before the other methods, since it sets _shopModel. The tab listeners are added
    // here and not in Enable, where each showing would add them once more.
    void Initialize() override {
        _shopModel = _windowProvider->GetScreen<ShopScreenViewModel>();
        Follow(*_shopModel);
        _shopModel->OpenTab.AddListener({this, &ShopViewMediator::OpenTab});
        _shopModel->StepTab.AddListener({this, &ShopViewMediator::StepTab});
        // Kept apart from _subscriptions, which Disable clears: this press must still be heard
        // while the shop is closed.
        _openButton = _inputService->GetState(InputActionId::OpenShop)
                          ->OnPress()
                          .Subscribe({this, &ShopViewMediator::OpenShopButtonPress});
    }

    void Enable() override {
        ViewNavigationTrackingMediator::Enable();
        CashPopupViewModel& cashPopup = CashPopup();
        _cashViewDecorator->Reset();  // rewards go into the safe without an animation
        // The callback holds a reference to the popup and lasts until Disable clears
        // _subscriptions.
        _subscriptions.Add(_cashViewDecorator->SafeCash().Subscribe(
            {this, [&cashPopup](int cash) { cashPopup.Cash.SetValue(cash); }}));
        // Comes before Show, so that the tabs and the background are already set when the screen
        // is asked to appear.
        BuildTabs();
        // BuildTabs sets only the states of the tabs. The wrappers are reset here, so that none
        // stays active from an earlier visit.
        for (const auto& [type, wrapper] : _shopModel->TabWrappers.Items()) wrapper->SetWrapperActive(false);
        _shopModel->Show().Execute(nullptr);
        _shopModel->ShopCurrencyViewModel->TryShow().Execute(nullptr);
        _shopModel->ShopClothesViewModel->TryShow().Execute(nullptr);
        _shopModel->ShopConsumablesViewModel->TryShow().Execute(nullptr);
        cashPopup.IsAddVisible.SetValue(true);
        cashPopup.IsLayerUpper.SetValue(true);
        DragThresholdUtil::Apply(Thresholds().ViewDragThreshold);
        _shopModel->ShopConsumablesViewModel->EnableAdsButton.SetValue(
            !_gameFeaturesConfiguration->IsRewardedDisabled());
        _subscriptions.Add(
            _inputService->GetState(InputActionId::Back)->OnPress().Subscribe({this, &ShopViewMediator::Back}));
        // Zero halts scaled game time until Disable calls ResetTimeScale.
        _timeScaleService->SetTimeScale(0);
    }

    /// The tabs are tracked as places of their own, so they are left first, in reverse order.
    void Disable() override {
        _shopModel->ShopConsumablesViewModel->Hide().Execute(nullptr);
        _shopModel->ShopClothesViewModel->Hide().Execute(nullptr);
        _shopModel->ShopCurrencyViewModel->Hide().Execute(nullptr);
        ViewNavigationTrackingMediator::Disable();
        CashPopup().IsAddVisible.SetValue(false);
        CashPopup().IsLayerUpper.SetValue(false);
        // Ends the cash updates and the Back action; the listeners added in Initialize stay.
        _subscriptions.Clear();
        DragThresholdUtil::Apply(Thresholds().GameDragThreshold);
        _timeScaleService->ResetTimeScale();
    }

private:
    const ShopConfig& Config() const { return *_configProviderService->Get<ShopConfig>(); }
    const RenderGameOnViewsConfig& Thresholds() const {
        return *_configProviderService->Get<RenderGameOnViewsConfig>();
    }
    CashPopupViewModel& CashPopup() const { return *_windowProvider->GetPopup<CashPopupViewModel>(true); }

    // ---- tabs

    void BuildTabs() {
        // MakeTabs empties the old list first, so _currentTab has to be replaced along with it. If
        // several tabs are configured as selected, the last of them is returned.
        _currentTab = MakeTabs(_shopModel->Tabs, Config().TabsState, Config().TabsStyles, *_assetDatabase,
                               {this, &ShopViewMediator::OnTabSelected});
        // Select and StepTab need a current tab from the start, so a configuration without one is
        // refused here.
        if (_currentTab == nullptr) throw InvalidOperationError("ShopConfig has no selected tab");
        ShowBackground(_currentTab->Type);
    }
    // The sprite and the colour are looked up separately; a type that lacks one of them keeps what
    // is already shown.
    void ShowBackground(ShopTabType type) {
        if (const SpriteAssetId* sprite = Config().BackgroundSprite.Find(type)) {
            _shopModel->BackgroundSprite.SetValue(_assetDatabase->GetSprite(*sprite));
        }
        if (const Color* color = Config().TabBackgroundColor.Find(type))
            _shopModel->TabBackgroundColor.SetValue(*color);
    }

    // A locked tab is found as well, and then OnTabSelected only shows the notice.
    void OpenTab(ShopTabType type) {
        for (const auto& tab : _shopModel->Tabs.Items()) {
            if (tab->Type == type) return OnTabSelected(tab.get());
        }
        throw KeyNotFoundError("The shop has no tab " + NameOf(type));
    }
    // Moves by step and carries on in the same direction past locked tabs. With tabs A, B (locked)
    // and C, and C current, a step of -1 goes from index 2 to 1, skips B and selects A at 0. There
    // is no wrapping: past either end nothing changes.
    void StepTab(int step) {
        const auto& tabs = _shopModel->Tabs.Items();
        // Relies on _currentTab being in the list, which BuildTabs and OnTabSelected ensure.
        int at = 0;
        while (tabs[static_cast<std::size_t>(at)].get() != _currentTab) ++at;
        for (at += step; at >= 0 && at < std::ssize(tabs); at += step) {
            ShopTabViewModel* tab = tabs[static_cast<std::size_t>(at)].get();
            if (tab->State != ShopTabState::Locked) return OnTabSelected(tab);
        }
    }
    void OnTabSelected(ShopTabViewModel* tab) {
        if (tab->State == ShopTabState::Locked) {
            return Notify(*_windowProvider, NotificationTextType::CategoryUnderDevelopment);
        }
        _windowProvider->GetPopup<NotificationPopupViewModel>(true)->Hide().Execute(nullptr);  // about the last tab
        // Off before on: both calls write the same cash popup flag and may write the same
        // background, so the new tab's values must come last. Selecting the current tab again
        // therefore also leaves it selected.
        Select(*_currentTab, false);
        Select(*tab, true);
        _currentTab = tab;
        // Sent for whichever tab was selected, not only for clothes; the tab type's name tells
        // them apart.
        Analytics::ShopClothesScreenOpened(NameOf(tab->Type));
    }
    void Select(ShopTabViewModel& tab, bool isSelected) {
        tab.SetWrapperActive.Execute(isSelected);
        ShowTabState(tab, isSelected ? ShopTabState::Selected : ShopTabState::Available, Config().TabsStyles);
        // A tab without a wrapper leaves the background as it is.
        if (IShopWrapper** wrapper = _shopModel->TabWrappers.Find(tab.Type)) {
            ShowBackground((*wrapper)->Type());
            (*wrapper)->SetWrapperActive(isSelected);
        }
        // The currency tab hides the add button. Going from currency to another tab writes false
        // for the old one, then true for the new one.
        CashPopup().IsAddVisible.SetValue(isSelected && tab.Type != ShopTabType::Currency);
    }

    // ---- opening and closing

    void OpenShopButtonPress() {
        // The press is dropped without a notice while the hero's rules forbid opening a window.
        if (_heroRules->May(HeroAct::OpenWindow)) _uiNavigator->Show<ShopScreenViewModel>();
    }
    void Back() {
        if (_adsProvider->IsAdShowing()) return;  // Back closes the ad instead
        _unitStand->SetActive(false);
        _uiNavigator->Show<BattleScreenViewModel>();
    }

    IUnitStand* _unitStand;
    IWindowProvider* _windowProvider;
    ITimeScaleService* _timeScaleService;
    IUINavigator* _uiNavigator;
    IConfigProviderService* _configProviderService;
    IAssetDatabase* _assetDatabase;
    ICashViewDecorator* _cashViewDecorator;
    IGameFeaturesConfiguration* _gameFeaturesConfiguration;
    IInputService* _inputService;
    IAdsProvider* _adsProvider;
    IHeroRules* _heroRules;
    ShopScreenViewModel* _shopModel = nullptr;
    // Not owned: the shared pointers in the model's Tabs keep it alive.
    ShopTabViewModel* _currentTab = nullptr;
    Subscription _openButton;
    Subscriptions _subscriptions;  // while it is shown
};

}  // namespace

BINDING(ShopViewMediator) { builder.BindInterfacesTo<ShopViewMediator>(); }

}  // namespace game
