#pragma once
#include <algorithm>
#include <optional>
#include <string>
#include <vector>

#include "engine/base/Errors.h"
#include "engine/base/ReactiveCollection.h"
#include "game/audio/GlobalAudioPlayer.h"
#include "game/common/assets/AssetDatabase.h"
#include "game/common/statistics/Analytics.h"
#include "game/metagame/core/Prices.h"
#include "game/ui/binding/IWindowProvider.h"
#include "game/ui/common/CommonViewModels.h"
#include "game/ui/notifications/NoticePopupViewModels.h"
#include "game/ui/screens/shop/ShopConfig.h"
#include "game/ui/services/RewardedAdProcessingUiWrapper.h"

// Code shared by the shop's tabs.

namespace game {

/// The first entry whose member has this value; an error if the configuration has none.
template <class Entry, class Key>
const Entry& EntryOf(const std::vector<Entry>& entries, Key Entry::*member, const std::type_identity_t<Key>& key) {
    const auto found = std::ranges::find(entries, key, member);
    if (found == entries.end()) throw KeyNotFoundError("ShopConfig has no " + std::string(TypeOf<Entry>().Name()));
    return *found;
}

/// As on price tags: the cash icon and the amount.
inline std::string PriceText(int cash) { return "<sprite=0>" + std::to_string(cash); }

template <class Tab> void ShowTabState(Tab& tab, ShopTabState state, const std::vector<ShopTabStyle>& styles) {
    const ShopTabStyle& style = EntryOf(styles, &ShopTabStyle::State, state);
    tab.State = state;
    tab.Background.SetValue(style.BackgroundSprite);
    tab.IconAlpha.SetValue(style.IconAlpha);
    tab.IsLocked.SetValue(state == ShopTabState::Locked);
}

template <class Item> void RemoveAll(ReactiveCollection<Item>& items) {
    while (!items.Items().empty()) items.RemoveAt(items.Items().size() - 1);
}

/// The amount, if a price first asks for this kind of resource; otherwise nothing.
template <class Kind> std::optional<int> FirstOf(const IPrice* price) {
    const auto* resources = dynamic_cast<const ResourcePrice*>(price);
    if (resources == nullptr || resources->Resources.empty()) return std::nullopt;
    const auto* first = dynamic_cast<const Kind*>(resources->Resources.front().get());
    return first == nullptr ? std::nullopt : std::optional(first->Amount());
}

inline void Notify(IWindowProvider& windowProvider, NotificationTextType text) {
    windowProvider.ShowPopup<NotificationPopupViewModel>()->Setup.Execute(NotificationPopupPositionType::BottomLeft,
                                                                          text);
    if (text == NotificationTextType::NotEnoughResource) GlobalAudioPlayer::PlaySFX("Denied");
}

/// Replaces the tabs by the configured ones. Returns the selected one; nullptr: none is.
template <class Tab, class Config> Tab* MakeTabs(ReactiveCollection<std::shared_ptr<Tab>>& tabs,
                                                 const std::vector<Config>& configs,
                                                 const std::vector<ShopTabStyle>& styles, IAssetDatabase& assets,
                                                 const std::type_identity_t<Delegate<void(Tab*)>>& onSelected) {
    RemoveAll(tabs);
    Tab* selected = nullptr;
    for (const Config& config : configs) {
        auto tab = MakeShared<Tab>();
        tab->Type = config.Type;
        tab->Icon.SetValue(assets.GetSprite(config.SpriteId));
        if constexpr (requires { config.LocaleId; }) tab->Title.SetValue(config.LocaleId.Text());
        tab->OnTabSelected.AddListener(onSelected);
        ShowTabState(*tab, config.State, styles);
        tabs.Add(tab);
        if (config.State == ShopTabState::Selected) selected = tab.get();
    }
    return selected;
}

/// Whether another tab should be shown now. A locked one only says that it isn't available yet.
template <class Tab>
bool TrySelect(Tab*& current, Tab* tab, const std::vector<ShopTabStyle>& styles, IWindowProvider& windowProvider) {
    if (tab->State == ShopTabState::Locked) {
        Notify(windowProvider, NotificationTextType::CategoryUnderDevelopment);
        return false;
    }
    if (tab == current) return false;
    if (current != nullptr) ShowTabState(*current, ShopTabState::Available, styles);
    ShowTabState(*tab, ShopTabState::Selected, styles);
    current = tab;
    return true;
}

/// Requests an ad for a press; a late answer goes to the latest request.
inline void WatchAd(RewardedAdProcessingUiWrapper& ads, ProcessingButtonViewModel& button, const std::string& placement,
                    AdEvent onSuccess) {
    if (!button.IsProcessing.Value()) {
        ads.Dispose(false);
        ads.Initialize(button,
                       {&button, [placement](bool isReady) { Analytics::AdWatchTriggered(placement, true, isReady); }},
                       std::move(onSuccess),
                       {&button,
                        [placement](const std::string& adUnitId, const std::string& reason) {
                            Analytics::AdWatchFailed(adUnitId, placement, true, reason);
                        }},
                       placement);
    }
    button.Click.Execute();
}

}  // namespace game
