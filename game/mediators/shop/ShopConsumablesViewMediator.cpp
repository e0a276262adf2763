#include "engine/base/Log.h"
#include "engine/program/Application.h"
#include "game/activities/tutorial/ITutorialService.h"
#include "game/common/Binding.h"
#include "game/common/INeedInitialize.h"
#include "game/common/assets/AssetDatabase.h"
#include "game/common/configs/ConfigProviderService.h"
#include "game/common/statistics/Analytics.h"
#include "game/mediators/ViewNavigationTrackingMediator.h"
#include "game/mediators/shop/ShopHelpers.h"
#include "game/metagame/configuration/IGameFeaturesConfiguration.h"
#include "game/metagame/configuration/data/GameFeaturesConfig.h"
#include "game/metagame/core/Resources.h"
#include "game/metagame/entities/ISignalObserver.h"
#include "game/metagame/entities/MetagameSignals.h"
#include "game/metagame/money/IPaymentService.h"
#include "game/metagame/money/ResourceFlowEvent.h"
#include "game/ui/screens/shop/ShopViewModels.h"
#include "game/units/shooting/WeaponsDatabase.h"
#include "game/units/shooting/inventory/IWeaponInventory.h"
#include "game/units/shooting/weapon/TestWeapon.h"

namespace game {
namespace {

/// Ammunition, for cash or for watching an ad; the gun comes with it.
class ShopConsumablesViewMediator final : public AlsoImplements<ViewNavigationTrackingMediator, INeedInitialize> {
public:
    ShopConsumablesViewMediator(IWindowProvider* windowProvider, IConfigProviderService* configProviderService,
                                IAssetDatabase* assetDatabase, IPaymentService* paymentService,
                                RewardedAdProcessingUiWrapper* rewardedAdProcessingUiWrapper,
                                IWeaponInventoryService* weaponInventoryService,
                                IGameFeaturesConfiguration* gameFeaturesConfiguration,
                                IViewNavigationTrackingService* tracking, ITutorialService* tutorialService,
                                ISignalObserver* signalObserver, IWeaponsDatabase* weaponsDatabase)
        : AlsoImplements(tracking),
          _windowProvider(windowProvider),
          _configProviderService(configProviderService),
          _assetDatabase(assetDatabase),
          _paymentService(paymentService),
          _rewardedAdProcessingUiWrapper(rewardedAdProcessingUiWrapper),
          _weaponInventory(weaponInventoryService->PersistentInventory()),
          _gameFeaturesConfiguration(gameFeaturesConfiguration),
          _tutorialService(tutorialService),
          _signalObserver(signalObserver),
          _weaponsDatabase(weaponsDatabase) {}

    void Initialize() override {
        _viewModel = _windowProvider->GetScreen<ShopScreenViewModel>()->ShopConsumablesViewModel.get();
        Follow(*_viewModel);
        _viewModel->BuyItem.AddListener({this, [this] { BuyItem(_viewModel->CurrentItem.Value()).Forget(); }});
        _viewModel->ShowAds.AddListener({this, &ShopConsumablesViewMediator::ShowAds});
        _viewModel->TryDrag.AddListener(
            {this, [this] { Analytics::ShopConsumablesTryScroll(_viewModel->CurrentItem.Value()->Id); }});
    }
    void Enable() override {
        ViewNavigationTrackingMediator::Enable();
        RemoveAll(_viewModel->Items);
        _viewModel->CurrentItem.SetValue(nullptr);
        for (const ShopConsumablesItemStateConfig& config : Config().ConsumableItemsState) {
            if (_weaponsDatabase->GetWeapon(config.WeaponId) != nullptr) {
                _viewModel->Items.Add(MakeItem(config));
            } else {
                Log::Error("ShopConfig sells an unknown weapon, " + config.WeaponId.Text());
            }
        }
        if (_viewModel->Items.Items().empty()) throw InvalidOperationError("ShopConfig has no weapons");
        OnSelected(_viewModel->Items.Items().front());
        _viewModel->RefreshSidebar.Execute();
    }

private:
    using Item = std::shared_ptr<ShopConsumablesItemViewModel>;

    const ShopConfig& Config() const { return *_configProviderService->Get<ShopConfig>(); }
    int PriceOf(const WeaponId& weapon) const {
        return EntryOf(_gameFeaturesConfiguration->ShopConsumablesPrices(), &ShopConsumablesPrice::WeaponId, weapon)
            .Price;
    }
    /// Rounds in stock and in the gun.
    int AmmoOf(const WeaponId& weapon) const {
        return _weaponInventory->GetAmmo(AmmoId(_weaponsDatabase->GetWeapon(weapon)->ammoId)) +
               _weaponInventory->GetAmmoInWeapon(weapon);
    }

    Item MakeItem(const ShopConsumablesItemStateConfig& config) {
        auto item = MakeShared<ShopConsumablesItemViewModel>();
        item->Id = config.WeaponId.Text();
        item->Icon = _assetDatabase->GetSprite(config.Icon);
        item->IconMini.SetValue(_assetDatabase->GetSprite(config.IconMini));
        item->Title.SetValue(config.LocaleId.Text());
        item->Ammo.SetValue(AmmoOf(config.WeaponId));
        if (FirstOf<SafeCash>(config.Price.get())) item->Price.SetValue(PriceText(PriceOf(config.WeaponId)));
        item->Damage = config.Damage;
        item->Accuracy = config.Accuracy;
        item->FireRate = config.FireRate;
        item->CashAmmo = config.CashAmmo;
        item->AdsAmmo = config.AdsAmmo;
        item->OnItemSelected.AddListener({this, &ShopConsumablesViewMediator::OnItemSelected});
        return item;
    }
    void OnItemSelected(ShopConsumablesItemViewModel* selected) {
        for (const Item& item : _viewModel->Items.Items()) {
            if (item.get() == selected) OnSelected(item);
        }
        Analytics::ShopConsumablesWeaponPressed(selected->Id);
    }
    void OnSelected(Item selected) {
        for (const Item& item : _viewModel->Items.Items()) item->IsSelected.SetValue(item == selected);
        _viewModel->CurrentItem.SetValue(std::move(selected));
    }

    Task<> BuyItem(Item item) {
        const WeaponId weapon(item->Id);
        const std::vector<std::shared_ptr<IResource>> cash{std::make_shared<SafeCash>(PriceOf(weapon))};
        const PaymentMetaData metaData{Placement(), {ResourceFlowEvent::BuyAmmo, item->Id}};
        const PayResponse response = co_await _paymentService->TryPay(std::make_shared<ResourcePrice>(cash), metaData);
        const bool isPaid = response.ResponseState == ResponseState::Success;
        if (isPaid) {
            Give(*item, item->CashAmmo);
        } else {
            Notify(*_windowProvider, NotificationTextType::NotEnoughResource);
        }
        Analytics::ShopConsumablesButtonPressed(false, isPaid, item->Id);
    }

    /// The rounds are for the gun shown when the ad was requested, whatever is selected by then.
    void ShowAds() {
        if (!Application::HasNetwork()) return Notify(*_windowProvider, NotificationTextType::NoInternetConnection);
        const Item item = _viewModel->CurrentItem.Value();
        Analytics::ShopConsumablesButtonPressed(true, true, item->Id);
        WatchAd(*_rewardedAdProcessingUiWrapper, *_viewModel->WatchAdButton, Placement(),
                {this, [this, item](const std::string& adUnitId) {
                     Analytics::AdWatched(adUnitId, Placement(), true);
                     Give(*item, item->AdsAmmo);
                 }});
    }

    void Give(ShopConsumablesItemViewModel& item, int rounds) {
        const WeaponId weapon(item.Id);
        _signalObserver->Fire(ForceWeaponObtainedSignal{weapon, rounds, EquipWeaponReason::WeaponBoughtInShop, true});
        _weaponInventory->Save();
        GlobalAudioPlayer::PlaySFX("Pickup");
        item.Ammo.SetValue(AmmoOf(weapon));
        _viewModel->RefreshSidebar.Execute();
        if (_tutorialService->HasEvent(TutorialEvents::CompleteBuyAmmoTutorial)) return;
        _tutorialService->AddEvent(TutorialEvents::CompleteBuyAmmoTutorial);
        Analytics::TutorialCompleted(TutorialEvents::CompleteBuyAmmoTutorial);
    }
    std::string Placement() const { return ScreenName() + "_placement"; }

    IWindowProvider* _windowProvider;
    IConfigProviderService* _configProviderService;
    IAssetDatabase* _assetDatabase;
    IPaymentService* _paymentService;
    RewardedAdProcessingUiWrapper* _rewardedAdProcessingUiWrapper;
    IWeaponInventory* _weaponInventory;
    IGameFeaturesConfiguration* _gameFeaturesConfiguration;
    ITutorialService* _tutorialService;
    ISignalObserver* _signalObserver;
    IWeaponsDatabase* _weaponsDatabase;
    ShopConsumablesViewModel* _viewModel = nullptr;
};

}  // namespace

BINDING(ShopConsumablesViewMediator) { builder.BindInterfacesTo<ShopConsumablesViewMediator>(); }

}  // namespace game
