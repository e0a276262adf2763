/*
 * Fills the currency tab with offers, placing big and small ones under different parents. A cell
 * shows its model's icon and amount, and an ad offer also shows either a badge or a countdown.
 * UpdateAdsWrapper chooses between these two from IsAdsCollected and holds the timer subscription
 * only while the countdown is needed. It runs when the model asks for it and again when the cell
 * is enabled, since disabling the cell ends the timer.
 */
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "engine/ui/UiTransform.h"
#include "game/ui/binding/ViewBase.h"
#include "game/ui/binding/ViewRegistration.h"
#include "game/ui/screens/shop/ShopCells.h"
#include "game/ui/screens/shop/ShopViewModels.h"

namespace game {
namespace {

class ShopCurrencyItemView : public ComponentViewBase<ShopCurrencyItemViewModel> {
protected:
    void Bindings(Binder& bind, ShopCurrencyItemViewModel& model) override {
        bind(model.IsAds, {this, [this](bool isAds) { adsWrapper->Object().SetActive(isAds); }});
        bind(model.Icon, {icon, &Image::SetSprite});
        bind(model.IconPosition, {this, [this](Vector2 position) { icon->Rect().AnchoredPosition = position; }});
        bind(model.IconSize, {this, [this](Vector2 size) { icon->Rect().SetSize(size); }});
        bind(model.Cash, {cash, [this](int amount) { cash->SetNumber("", amount); }});
        bind(model.UpdateAdsWrapper, {this, &ShopCurrencyItemView::UpdateAdsWrapper});
        bind.Keep(adsButton->OnClick().Subscribe({this, [this] { ViewModel()->ShowAds.Execute(ViewModel()); }}));
    }
    void OnBind() override { ViewModel()->WatchAdButton->ViewTransform.SetValue(adsWrapper); }
    void OnUnbind() override { _timer.End(); }
    void OnEnabled() override {
        // A cell may be enabled while no model is bound, and then there is nothing to read. With a
        // model, this restarts the countdown that OnDisabled ended.
        if (ViewModel() != nullptr) UpdateAdsWrapper();
    }
    void OnDisabled() override { _timer.End(); }

private:
    void UpdateAdsWrapper() {
        const bool isResting = ViewModel()->IsAdsCollected;
        adsBadge->Object().SetActive(!isResting);
        timerBadge->Object().SetActive(isResting);
        // Any earlier subscription ends first, so repeated calls leave at most one, and none
        // remains once IsAdsCollected is false.
        _timer.End();
        if (!isResting) return;
        _timer =
            ViewModel()->AdsTimer.Subscribe({timerText, [this](const std::string& time) { timerText->SetText(time); }});
    }

    Image* icon = nullptr;
    Text* cash = nullptr;
    Transform* adsWrapper = nullptr;
    Transform* adsBadge = nullptr;
    Button* adsButton = nullptr;
    Transform* timerBadge = nullptr;
    Text* timerText = nullptr;
    Subscription _timer;
    DESCRIBED(ShopCurrencyItemView)
};
DESCRIBE(ShopCurrencyItemView, icon, cash, adsWrapper, adsBadge, adsButton, timerBadge, timerText)
const ViewRegistration<ShopCurrencyItemView> s_item{"ShopCurrencyItemView"};

class ShopCurrencyView : public ScreenViewBase<ShopCurrencyViewModel>, public IShopWrapper {
public:
    ShopTabType Type() const override { return ShopTabType::Currency; }
    void SetWrapperActive(bool isSelected) override { Object().SetActive(isSelected); }

protected:
    void Bindings(Binder& bind, ShopCurrencyViewModel& model) override {
        bind(model.Tabs, tabsParent, true);
        bind(model.Items,
             {this,
              [this](std::size_t, const Item& item) {
                  // The parent is chosen once, as the cell is added; nothing here moves the cell
                  // later.
                  IView* cell = _cells.Add(*ComponentFactory, item, item->IsBigItem ? bigItemParent : smallItemParent);
                  // Gives the model its cell's transform, which exists only after Add has built
                  // the cell.
                  item->ViewNode = &cell->ViewObject().GetTransform();
              }},
             {this, [this](std::size_t, const Item& item) { _cells.Remove(*ComponentFactory, *item); }});
    }

private:
    using Item = std::shared_ptr<ShopCurrencyItemViewModel>;

    Transform* tabsParent = nullptr;
    Transform* bigItemParent = nullptr;
    Transform* smallItemParent = nullptr;
    ShopCells<ShopCurrencyItemViewModel, &ShopCurrencyItemViewModel::OfferId> _cells;
    DESCRIBED(ShopCurrencyView)
};
DESCRIBE(ShopCurrencyView, tabsParent, bigItemParent, smallItemParent)

}  // namespace
}  // namespace game
