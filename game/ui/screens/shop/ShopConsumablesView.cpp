/*
 * Lists the guns as cells and shows the chosen one, with its stats and prices, in a sidebar. A
 * click on a cell goes through its model's OnItemSelected to the screen, which stores the matching
 * model in CurrentItem and redraws the sidebar. Cells follow their models through bindings; the
 * sidebar copies values when RefreshSidebar runs, which the model can also ask for. The cash and
 * ad buttons are bound straight to model commands, and the beginning of a drag on the stand is
 * passed on as TryDrag.
 */
#include <cmath>

#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/Slider.h"
#include "engine/ui/Text.h"
#include "game/ui/binding/ViewBase.h"
#include "game/ui/binding/ViewRegistration.h"
#include "game/ui/common/CommonViews.h"
#include "game/ui/common/LocalizeExtensions.h"
#include "game/ui/screens/shop/ShopCells.h"
#include "game/ui/screens/shop/ShopViewModels.h"
#include "game/ui/screens/shop/ShopViewStandRotation.h"
#include "game/ui/widgets/StyledText.h"

namespace game {
namespace {

/// The number is red if none are left.
std::string RoundsText(int rounds) {
    const std::string text = std::to_string(rounds);
    return rounds == 0 ? StyledText::SetColor(text, {0.89f, 0.255f, 0.255f, 1}) : text;
}
// A batch of 30 gives +30 followed by a tag for sprite 0 in a fixed tint.
std::string BatchText(int rounds) { return "+" + std::to_string(rounds) + "<sprite=0 color=#4B401B>"; }

class ShopConsumablesItemView : public ComponentViewBase<ShopConsumablesItemViewModel> {
protected:
    void Bindings(Binder& bind, ShopConsumablesItemViewModel& model) override {
        bind(model.IsSelected, {this, [this](bool isSelected) { activeBorder->Object().SetActive(isSelected); }});
        bind(model.IconMini, {icon, &Image::SetSprite});
        bind(model.Title, {title, [this](const std::string& term) { title->SetTerm(term); }});
        bind(model.Ammo,
             {ammoText, [this](int rounds) { ammoText->SetText(RoundsText(rounds) + "<size=90%><sprite=0></size>"); }});
        bind(model.Price, {priceText, [this](const std::string& text) { priceText->SetText(text); }});
        bind.Keep(button->OnClick().Subscribe({this, [this] { ViewModel()->OnItemSelected.Execute(ViewModel()); }}));
    }

private:
    Button* button = nullptr;
    Image* icon = nullptr;
    Transform* activeBorder = nullptr;
    LocalizedLabel* title = nullptr;
    Text* ammoText = nullptr;
    Text* priceText = nullptr;
    DESCRIBED(ShopConsumablesItemView)
};
DESCRIBE(ShopConsumablesItemView, button, icon, activeBorder, title, ammoText, priceText)
const ViewRegistration<ShopConsumablesItemView> s_item{"ShopConsumablesItemView"};

/// A row of squares, lit from the first.
class ShopConsumablesItemStats : public Component {
public:
    void SetSize(int size) {
        // With 5 squares and a size of 3, squares 0 to 2 are lit. A size of 0 or less lights none,
        // and one above the count lights all. What is switched is a square's first child, so every
        // square needs one.
        for (int i = 0; i < squares->ChildCount(); ++i) squares->Child(i)->Child(0)->Object().SetActive(i < size);
    }

private:
    Transform* squares = nullptr;
    DESCRIBED(ShopConsumablesItemStats)
};
DESCRIBE(ShopConsumablesItemStats, squares)

/// The guns on one side; the chosen one, with the price of its rounds, on the other.
class ShopConsumablesView : public ScreenViewBase<ShopConsumablesViewModel>, public IShopWrapper {
public:
    ShopTabType Type() const override { return ShopTabType::Consumables; }
    void SetWrapperActive(bool isSelected) override { Object().SetActive(isSelected); }

protected:
    void Bindings(Binder& bind, ShopConsumablesViewModel& model) override {
        bind(model.Items,
             {this,
              [this](std::size_t, const Item& item) {
                  _cells.Add(*ComponentFactory, item, itemsParent);
                  item->OnItemSelected.AddListener({this, &ShopConsumablesView::OnItemSelected});
              }},
             {this, [this](std::size_t, const Item& item) {
                  // An item without a cell is left alone; otherwise its listener goes along with
                  // the cell.
                  if (!_cells.Remove(*ComponentFactory, *item)) return;
                  item->OnItemSelected.RemoveListener({this, &ShopConsumablesView::OnItemSelected});
              }});
        bind(model.RefreshSidebar, {this, &ShopConsumablesView::RefreshSidebar});
        bind(model.EnableAdsButton, {this, [this](bool isEnabled) { adsButton->Object().SetActive(isEnabled); }});
        bind(cashButton, model.BuyItem);
        bind(adsButton, model.ShowAds);
    }
    // The ad button is a view with a model of its own, so it is bound and unbound along with this
    // one.
    void OnBind() override { processingAdButton->Bind(ViewModel()->WatchAdButton); }
    void OnUnbind() override { processingAdButton->Unbind(); }
    void OnEnabled() override {
        _drags = standRotator->OnBeginDragAction().Subscribe({this, &ShopConsumablesView::OnBeginDrag});
    }
    void OnDisabled() override { _drags.End(); }

    /// The list fades out at each end where it continues.
    void OnUpdate() override {
        const float position = scrollRect->Position();
        // The position is 1 at the top of the list and 0 at the bottom. At 0.95 the top shadow has
        // alpha 0.5, and from 0.9 down it is full; the bottom shadow does the same near 0.
        topShadow->SetAlpha(std::min(std::abs(position - 1) * 10, 1.0f));
        // Without vertical room the bottom shadow stays off, whatever the position.
        bottomShadow->SetAlpha(scrollRect->Room().y > 0 ? std::min(std::abs(position) * 10, 1.0f) : 0);
    }

private:
    using Item = std::shared_ptr<ShopConsumablesItemViewModel>;

    // The click brings a raw pointer, and the loop finds the shared_ptr to store. The sidebar is
    // redrawn even if the same gun is clicked again.
    void OnItemSelected(ShopConsumablesItemViewModel* selected) {
        for (const Item& item : ViewModel()->Items.Items()) {
            if (item.get() == selected) ViewModel()->CurrentItem.SetValue(item);
        }
        RefreshSidebar();
    }
    void OnBeginDrag() { ViewModel()->TryDrag.Execute(); }

    // CurrentItem must hold a gun before this runs, since it is dereferenced at once. Title, Ammo
    // and Price are read as they are now, so a later change to them shows here only after another
    // call.
    void RefreshSidebar() {
        const ShopConsumablesItemViewModel& item = *ViewModel()->CurrentItem.Value();
        title->SetTerm(item.Title.Value());
        LocalizeExtensions::SetTermWithParams(*currentAmmoLocalize, currentAmmoString, RoundsText(item.Ammo.Value()));
        icon->SetSprite(item.Icon);
        // The three stats are counts of lit squares, so values above a row's length all look the
        // same.
        damageStat->SetSize(item.Damage);
        accuracyStat->SetSize(item.Accuracy);
        fireRateStat->SetSize(item.FireRate);
        cashAmmo->SetText(BatchText(item.CashAmmo));
        adsAmmo->SetText(BatchText(item.AdsAmmo));
        cashText->SetText(item.Price.Value());
    }

    LocalizedLabel* title = nullptr;
    LocalizedLabel* currentAmmoLocalize = nullptr;
    std::string currentAmmoString;
    Image* icon = nullptr;
    ShopConsumablesItemStats* damageStat = nullptr;
    ShopConsumablesItemStats* accuracyStat = nullptr;
    ShopConsumablesItemStats* fireRateStat = nullptr;
    Button* cashButton = nullptr;
    Text* cashText = nullptr;
    Text* cashAmmo = nullptr;
    Button* adsButton = nullptr;
    Text* adsAmmo = nullptr;
    ProcessingButtonView* processingAdButton = nullptr;
    Transform* itemsParent = nullptr;
    ScrollView* scrollRect = nullptr;
    Image* topShadow = nullptr;
    Image* bottomShadow = nullptr;
    ShopViewStandRotation* standRotator = nullptr;
    Subscription _drags;
    ShopCells<ShopConsumablesItemViewModel, &ShopConsumablesItemViewModel::Id> _cells;
    DESCRIBED(ShopConsumablesView)
};
DESCRIBE(ShopConsumablesView, title, currentAmmoLocalize, currentAmmoString, icon, damageStat, accuracyStat,
         fireRateStat, cashButton, cashText, cashAmmo, adsButton, adsAmmo, processingAdButton, itemsParent, scrollRect,
         topShadow, bottomShadow, standRotator)

}  // namespace
}  // namespace game
