#include "engine/base/Format.h"
#include "game/common/Binding.h"
#include "game/common/INeedInitialize.h"
#include "game/common/assets/AssetDatabase.h"
#include "game/common/configs/ConfigProviderService.h"
#include "game/common/timers/Timer.h"
#include "game/mediators/ViewNavigationTrackingMediator.h"
#include "game/mediators/shop/ShopHelpers.h"
#include "game/metagame/core/ContentItem.h"
#include "game/metagame/core/Contents.h"
#include "game/metagame/core/IDateTimeProvider.h"
#include "game/metagame/core/Resources.h"
#include "game/metagame/money/ICashViewDecorator.h"
#include "game/metagame/services/IGameStateStorage.h"
#include "game/metagame/shop/IOfferService.h"
#include "game/metagame/state/GameState.h"
#include "game/ui/screens/shop/ShopViewModels.h"

namespace game {
namespace {

/// Packs of cash. One is given for watching an ad, and is then unavailable for a while.
class ShopCurrencyViewMediator final : public AlsoImplements<ViewNavigationTrackingMediator, INeedInitialize> {
public:
    ShopCurrencyViewMediator(IWindowProvider* windowProvider, IConfigProviderService* configProviderService,
                             IAssetDatabase* assetDatabase, IOfferService* offerService,
                             ICashViewDecorator* cashViewDecorator, IGameStateStorage* gameStateStorage,
                             RewardedAdProcessingUiWrapper* rewardedAdProcessingUiWrapper,
                             IDateTimeProvider* dateTimeProvider, IViewNavigationTrackingService* tracking)
        : AlsoImplements(tracking),
          _windowProvider(windowProvider),
          _configProviderService(configProviderService),
          _assetDatabase(assetDatabase),
          _offerService(offerService),
          _cashViewDecorator(cashViewDecorator),
          _gameStateStorage(gameStateStorage),
          _rewardedAdProcessingUiWrapper(rewardedAdProcessingUiWrapper),
          _dateTimeProvider(dateTimeProvider) {}

    void Initialize() override {
        _viewModel = _windowProvider->GetScreen<ShopScreenViewModel>()->ShopCurrencyViewModel.get();
        Follow(*_viewModel);
    }
    void Enable() override {
        ViewNavigationTrackingMediator::Enable();
        _currentTab = MakeTabs(_viewModel->Tabs, Config().CurrencyTabsState, Config().ClothesTabsStyles,
                               *_assetDatabase, {this, &ShopCurrencyViewMediator::OnTabSelected});
        RefreshItems();
    }
    void Disable() override {
        ViewNavigationTrackingMediator::Disable();
        StopTimer();
    }

private:
    const ShopConfig& Config() const { return *_configProviderService->Get<ShopConfig>(); }

    void OnTabSelected(ShopCurrencyTabViewModel* tab) {
        if (TrySelect(_currentTab, tab, Config().ClothesTabsStyles, *_windowProvider)) RefreshItems();
    }

    // ---- packs

    int CashOf(const OfferId& offer) const {
        for (const ContentItem& item : _offerService->GetContent(offer)) {
            const auto* content = dynamic_cast<const ResourceContent*>(item.Content.get());
            const auto* cash = content == nullptr ? nullptr : dynamic_cast<const SafeCash*>(content->Resource.get());
            if (cash != nullptr) return cash->Amount();
        }
        throw InvalidOperationError("The offer " + offer.Text() + " brings no cash");
    }

    void RefreshItems() {
        RemoveAll(_viewModel->Items);
        _adsItem = nullptr;
        for (const ShopCurrencyItemStateConfig& config : Config().CurrencyItemsState) {
            auto item = MakeShared<ShopCurrencyItemViewModel>();
            item->OfferId = config.OfferId.Text();
            item->IsBigItem = config.IsBigCash;
            item->Icon.SetValue(_assetDatabase->GetSprite(config.SpriteId));
            item->IconPosition.SetValue(config.IconPosition);
            item->IconSize.SetValue(config.IconSize);
            item->Cash.SetValue(CashOf(config.OfferId));
            item->ShowAds.AddListener({this, &ShopCurrencyViewMediator::ShowAds});
            if (FirstOf<AdToken>(config.Price.get())) {
                _adsItem = item;
                item->IsAds.SetValue(true);
                Rest();
            }
            _viewModel->Items.Add(item);
        }
        const auto items = _viewModel->Items.Items();
        const auto big = std::ranges::find_if(items, [](const auto& item) { return item->IsBigItem; });
        if (big == items.end() || _adsItem == nullptr) {
            throw InvalidOperationError("ShopConfig needs a big pack of cash, and one for an ad");
        }
        if ((*big)->ViewNode != nullptr) (*big)->ViewNode->SetSiblingIndex(0);
        _adsItem->UpdateAdsWrapper.Execute();
    }

    void ShowAds(ShopCurrencyItemViewModel* asked) {
        if (_adsItem->IsAdsCollected) return;
        const auto items = _viewModel->Items.Items();
        const auto item = *std::ranges::find_if(items, [asked](const auto& other) { return other.get() == asked; });
        if (!item->WatchAdButton->IsProcessing.Value()) {
            for (const auto& other : items) other->WatchAdButton->IsProcessing.SetValue(false);
        }
        WatchAd(*_rewardedAdProcessingUiWrapper, *item->WatchAdButton, Placement(),
                {this, [this, item](const std::string& adUnitId) { OnAdWatched(adUnitId, OfferId(item->OfferId)); }});
    }

    void OnAdWatched(const std::string& adUnitId, const OfferId& offer) {
        _offerService->Buy(offer);
        GlobalAudioPlayer::PlaySFX("Cash");
        _gameStateStorage->Get()->ShopState.AdRefreshTime = _dateTimeProvider->UtcNow() + WholeRest();
        Rest();
        _adsItem->UpdateAdsWrapper.Execute();
        _gameStateStorage->Save();
        Analytics::AdWatched(adUnitId, Placement(), true);
        _cashViewDecorator->AddSafeCash(CashOf(offer));
    }
    std::string Placement() const { return ScreenName() + "_placement"; }

    // ---- waiting after an ad

    TimeSpan WholeRest() const { return TimeSpan::FromSeconds(Config().CurrencyAdsCooldown * 60.0); }
    /// Never longer than the full wait, even if the clock was once wrong.
    TimeSpan RestLeft() const {
        DateTime& end = _gameStateStorage->Get()->ShopState.AdRefreshTime;
        end = std::min(end, _dateTimeProvider->UtcNow() + WholeRest());
        return end - _dateTimeProvider->UtcNow();
    }
    /// At most one timer runs, and only while the tab is shown.
    void Rest() {
        _adsItem->IsAdsCollected = RestLeft() > TimeSpan{};
        ShowTimer();
        StopTimer();
        if (!_adsItem->IsAdsCollected) return;
        _adsTimer = MakeOwned<DefaultUtils::Timer>("ShopView", 0, true, false);
        _adsTimer->TimerUpdateAction().Add({this, [this](int) { ShowTimer(); }});
        _adsTimer->TimerTriggerAction().Add({this, &ShopCurrencyViewMediator::OnTimer});
        _adsTimer->Start(RestLeft());
    }
    void StopTimer() {
        if (_adsTimer != nullptr) _adsTimer->Stop();
        _adsTimer.reset();
    }
    void ShowTimer() {
        // Rounded, as a tick that is a little late would otherwise skip a second.
        const auto seconds = std::lround(std::max(RestLeft(), TimeSpan{}).TotalSeconds());
        _adsItem->AdsTimer.SetValue(Format("{0}:{1:D2}", seconds / 60, seconds % 60));
    }
    /// Called when less than a second is left, and then every second.
    void OnTimer() {
        _adsItem->IsAdsCollected = RestLeft() > TimeSpan{};
        _adsItem->UpdateAdsWrapper.Execute();
        if (!_adsItem->IsAdsCollected) StopTimer();
    }

    IWindowProvider* _windowProvider;
    IConfigProviderService* _configProviderService;
    IAssetDatabase* _assetDatabase;
    IOfferService* _offerService;
    ICashViewDecorator* _cashViewDecorator;
    IGameStateStorage* _gameStateStorage;
    RewardedAdProcessingUiWrapper* _rewardedAdProcessingUiWrapper;
    IDateTimeProvider* _dateTimeProvider;
    ShopCurrencyViewModel* _viewModel = nullptr;
    ShopCurrencyTabViewModel* _currentTab = nullptr;
    std::shared_ptr<ShopCurrencyItemViewModel> _adsItem;
    Owned<DefaultUtils::Timer> _adsTimer;
};

}  // namespace

BINDING(ShopCurrencyViewMediator) { builder.BindInterfacesTo<ShopCurrencyViewMediator>(); }

}  // namespace game
