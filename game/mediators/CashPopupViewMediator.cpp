/*
 * Keeps the cash popup in step with the decorator's SafeCash, hides the figure outside the safe
 * house and opens the shop's currency tab on request. Initialize fetches the view model and the
 * pistol's price; Enable then subscribes to cash and to the safe house, and Disable drops both
 * subscriptions. The price has to be known before the first UpdateCash, which compares against it
 * to decide whether the ammo tutorial starts.
 */
#include "game/activities/safehouse/ISafeHouseService.h"
#include "game/activities/tutorial/ITutorialService.h"
#include "game/common/Binding.h"
#include "game/common/INeedInitialize.h"
#include "game/common/statistics/Analytics.h"
#include "game/mediators/ViewMediator.h"
#include "game/metagame/configuration/IGameFeaturesConfiguration.h"
#include "game/metagame/configuration/data/GameFeaturesConfig.h"
#include "game/metagame/money/ICashViewDecorator.h"
#include "game/ui/binding/IUINavigator.h"
#include "game/ui/popups/cash/CashPopupViewModels.h"
#include "game/ui/screens/shop/ShopViewModels.h"

namespace game {
namespace {

class CashPopupViewMediator final : public AlsoImplements<ViewMediator, INeedInitialize> {
public:
    CashPopupViewMediator(IWindowProvider* windowProvider, ICashViewDecorator* cashViewDecorator,
                          IUINavigator* uiNavigator, IGameFeaturesConfiguration* gameFeaturesConfiguration,
                          ITutorialService* tutorialService, ISafeHouseStatusProvider* safeHouseStatusProvider)
        : _windowProvider(windowProvider),
          _cashViewDecorator(cashViewDecorator),
          _uiNavigator(uiNavigator),
          _gameFeaturesConfiguration(gameFeaturesConfiguration),
          _tutorialService(tutorialService),
          _safeHouseStatusProvider(safeHouseStatusProvider) {}

    void Initialize() override {
        _cashPopupViewModel = _windowProvider->GetPopup<CashPopupViewModel>(true);
        Follow(*_cashPopupViewModel);
        _cashPopupViewModel->OpenCashShop.AddListener({this, &CashPopupViewMediator::TryOpenCashShop});
        for (const ShopConsumablesPrice& price : _gameFeaturesConfiguration->ShopConsumablesPrices()) {
            // The price is read once, so a later change of the configuration isn't noticed. If
            // several entries name the pistol, the last one counts.
            if (price.WeaponId == WeaponId("Pistol")) _pistolPrice = price.Price;
        }
    }
    void Enable() override {
        _cashPopupViewModel->Show().Execute(nullptr);
        _cashPopupViewModel->IsAddVisible.SetValue(false);
        _disposables.Add(_cashViewDecorator->SafeCash().Subscribe({this, &CashPopupViewMediator::UpdateCash}));
        // The figure shows inside the safe house; CityCashPopupViewMediator turns its own canvas
        // off there, so the two don't show cash side by side.
        _disposables.Add(_safeHouseStatusProvider->IsInSafeHouse().Subscribe(
            {this, [this](bool isInSafeHouse) { _cashPopupViewModel->IsCashInvisible.SetValue(!isInSafeHouse); }}));
    }
    // Without this, the next Enable would add a second pair of subscriptions to the first.
    void Disable() override { _disposables.Clear(); }

private:
    /// The first time the player can afford a pistol, he is shown where to buy one.
    void UpdateCash(const int& cash) {
        _cashPopupViewModel->Cash.SetValue(cash);
        // At a price of 500, 499 returns here and 500 goes on. The recorded event is what makes
        // this happen once; the cash compared is the same figure the popup shows.
        if (cash < _pistolPrice || _tutorialService->HasEvent(TutorialEvents::StartBuyAmmoTutorial)) return;
        _tutorialService->AddEvent(TutorialEvents::StartBuyAmmoTutorial);
        Analytics::TutorialStarted(TutorialEvents::StartBuyAmmoTutorial);
    }
    void TryOpenCashShop() {
        Analytics::CashButtonPressed();
        // The popup's layer stands for an open shop. In that case the screen is just fetched, with
        // no navigation; otherwise the navigator shows it. Both ways end on the currency tab.
        const bool isShopOpen = _cashPopupViewModel->IsLayerUpper.Value();
        auto* shop =
            isShopOpen ? _windowProvider->GetScreen<ShopScreenViewModel>() : _uiNavigator->Show<ShopScreenViewModel>();
        shop->OpenTab.Execute(ShopTabType::Currency);
    }

    IWindowProvider* _windowProvider;
    ICashViewDecorator* _cashViewDecorator;
    IUINavigator* _uiNavigator;
    IGameFeaturesConfiguration* _gameFeaturesConfiguration;
    ITutorialService* _tutorialService;
    ISafeHouseStatusProvider* _safeHouseStatusProvider;
    CashPopupViewModel* _cashPopupViewModel = nullptr;
    // Least cash that starts the tutorial, set in Initialize.
    int _pistolPrice = 0;
    Subscriptions _disposables;
};

}  // namespace

BINDING(CashPopupViewMediator) { builder.BindInterfacesTo<CashPopupViewMediator>(); }

}  // namespace game
