/*
 * Shows the shop's clothes as cells and details the chosen one in a sidebar. A click on a cell
 * executes its model's OnItemSelected; the screen listens to that, stores the matching model as
 * CurrentItem and redraws the sidebar. The buy, ads and equip buttons send the current item's id
 * to the view model and redraw it again. Cells follow their models through bindings, while the
 * sidebar is a snapshot that changes when RefreshSidebar runs. Drags on the stand turn the
 * character while the view is enabled.
 */
#include <cmath>

#include "engine/base/Geometry.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/LocalizedLabel.h"
#include "engine/ui/Text.h"
#include "engine/ui/UiTransform.h"
#include "game/ui/binding/ViewBase.h"
#include "game/ui/binding/ViewRegistration.h"
#include "game/ui/screens/shop/ShopCells.h"
#include "game/ui/screens/shop/ShopViewModels.h"
#include "game/ui/screens/shop/ShopViewStandRotation.h"

namespace game {
namespace {

using ItemState = ShopClothesItemState;

class ShopClothesItemView : public ComponentViewBase<ShopClothesItemViewModel> {
protected:
    void Bindings(Binder& bind, ShopClothesItemViewModel& model) override {
        bind(model.State, {this, &ShopClothesItemView::ShowState});
        bind(model.IsEquipped, {this, [this](bool isEquipped) { equippedBadge->Object().SetActive(isEquipped); }});
        bind(model.EquippedBadgeColor, {equippedBadge, [this](Color color) { equippedBadge->SetColor(color); }});
        bind(model.BackgroundSprite, {backgroundImage, &Image::SetSprite});
        bind(model.BackgroundSize, {this, [this](Vector2 size) { backgroundImage->Rect().SetSize(size); }});
        bind(model.Icon, {icon, &Image::SetSprite});
        bind(model.Price, {priceText, [this](const std::string& text) { priceText->SetText(text); }});
        bind.Keep(button->OnClick().Subscribe({this, [this] { ViewModel()->OnItemSelected.Execute(ViewModel()); }}));
    }

private:
    void ShowState(const ItemState& state) {
        // None leaves the badges as they are, and a repeated state is skipped. At
        // AvailableToSelect all three badges go off.
        if (state == ItemState::None || state == _state) return;
        _state = state;
        priceBadge->Object().SetActive(state == ItemState::AvailableToBuy);
        adsBadge->Object().SetActive(state == ItemState::AvailableToAdsWatch);
        lockedBadge->Object().SetActive(state == ItemState::Locked);
    }

    Button* button = nullptr;
    Image* backgroundImage = nullptr;
    Image* icon = nullptr;
    Image* equippedBadge = nullptr;
    Transform* priceBadge = nullptr;
    Transform* adsBadge = nullptr;
    Transform* lockedBadge = nullptr;
    Text* priceText = nullptr;
    // The last state shown. It is None until the first real state arrives, so that one is not
    // skipped as a repeat.
    ItemState _state = ItemState::None;
    DESCRIBED(ShopClothesItemView)
};
DESCRIBE(ShopClothesItemView, button, backgroundImage, icon, equippedBadge, priceBadge, adsBadge, lockedBadge,
         priceText)
const ViewRegistration<ShopClothesItemView> s_item{"ShopClothesItemView"};

/// Parts of the body, the clothes for each, the hero, and the price of the chosen item.
class ShopClothesView : public ScreenViewBase<ShopClothesViewModel>, public IShopWrapper {
public:
    ShopTabType Type() const override { return ShopTabType::Clothes; }
    void SetWrapperActive(bool isSelected) override { Object().SetActive(isSelected); }

protected:
    void Bindings(Binder& bind, ShopClothesViewModel& model) override {
        bind(model.Tabs, tabsParent, true);
        bind(model.Items,
             {this,
              [this](std::size_t, const Item& item) {
                  _cells.Add(*ComponentFactory, item, itemsParent);
                  item->OnItemSelected.AddListener({this, &ShopClothesView::OnItemSelected});
              }},
             {this, [this](std::size_t, const Item& item) {
                  // The listener was added together with the cell, so it is removed only if a cell
                  // was found.
                  if (!_cells.Remove(*ComponentFactory, *item)) return;
                  item->OnItemSelected.RemoveListener({this, &ShopClothesView::OnItemSelected});
              }});
        bind(model.RefreshSidebar, {this, &ShopClothesView::RefreshSidebar});
    }
    void OnBind() override {
        // Both buttons send BuyItem with the item's id; which of them shows depends on the item's
        // state.
        for (Button* buy : {buyButton, adsButton}) {
            _binder.Keep(buy->OnClick().Subscribe({this, [this] { Ask(ViewModel()->BuyItem); }}));
        }
        _binder.Keep(equipButton->OnClick().Subscribe({this, [this] { Ask(ViewModel()->EquipItem); }}));
    }
    // The subscription lasts from enabling to disabling, so a hidden view does not turn the
    // character.
    void OnEnabled() override { _drags = standRotator->OnDragAction().Subscribe({this, &ShopClothesView::OnDrag}); }
    void OnDisabled() override { _drags.End(); }

private:
    using Item = std::shared_ptr<ShopClothesItemViewModel>;

    // Needs a current item, whose id it sends; RefreshSidebar hides rightWrapper while there is
    // none. The redraw after Execute shows whatever the command has changed by then.
    void Ask(NotifyCommand<std::string>& command) {
        command.Execute(ViewModel()->CurrentItem.Value()->ItemId);
        RefreshSidebar();
    }
    // Looks the raw pointer up among the items to get the shared_ptr that CurrentItem stores. With
    // no match the current item stays, and the sidebar is still redrawn.
    void OnItemSelected(ShopClothesItemViewModel* selected) {
        for (const Item& item : ViewModel()->Items.Items()) {
            if (item.get() == selected) ViewModel()->CurrentItem.SetValue(item);
        }
        RefreshSidebar();
    }
    /// The whole length of the drag counts, in its horizontal direction.
    void OnDrag(Vector2 way) {
        // With a sensitivity of 0.5, a drag of (3, 4) has length 5 and gives 2.5, while (-3, 4)
        // gives -2.5. A purely vertical drag counts as positive.
        const float angle = Length(way) * ViewModel()->ClothesStandRotationSensitivity;
        ViewModel()->RotateCharacter.Execute(way.x >= 0 ? angle : -angle);
    }

    void RefreshSidebar() {
        const Item& item = ViewModel()->CurrentItem.Value();
        rightWrapper->Object().SetActive(item != nullptr);
        // With nothing chosen there is no item to read, so the hidden contents keep their old
        // values.
        if (item == nullptr) return;
        const ItemState state = item->State.Value();
        lockedInfoWrapper->Object().SetActive(state == ItemState::Locked);
        title->SetTerm(item->Title);
        rarity->SetTerm(item->Rarity);
        lockedInfoLocalize->SetTerm(item->Description);
        buyButton->Object().SetActive(state == ItemState::AvailableToBuy);
        adsButton->Object().SetActive(state == ItemState::AvailableToAdsWatch);
        lockedButton->Object().SetActive(state == ItemState::Locked);
        // For a default item that is worn, wornLabel replaces the equip button, so it can't be
        // taken off here. Another worn item keeps the button if its state is AvailableToSelect,
        // with the unequip label on it.
        const bool isKept = item->IsDefault && item->IsEquipped.Value();
        wornLabel->Object().SetActive(isKept);
        equipButton->Object().SetActive(state == ItemState::AvailableToSelect && !isKept);
        buyButtonLabel->SetText(item->Price.Value());
        equipButtonLabel->Object().SetActive(!item->IsEquipped.Value());
        unequipButtonLabel->Object().SetActive(item->IsEquipped.Value());
    }

    Transform* tabsParent = nullptr;
    Transform* itemsParent = nullptr;
    Transform* rightWrapper = nullptr;
    LocalizedLabel* title = nullptr;
    LocalizedLabel* rarity = nullptr;
    LocalizedLabel* lockedInfoLocalize = nullptr;
    Transform* lockedInfoWrapper = nullptr;
    Button* buyButton = nullptr;
    Text* buyButtonLabel = nullptr;
    Button* adsButton = nullptr;
    Transform* lockedButton = nullptr;
    Button* equipButton = nullptr;
    Transform* wornLabel = nullptr;
    Transform* equipButtonLabel = nullptr;
    Transform* unequipButtonLabel = nullptr;
    ShopViewStandRotation* standRotator = nullptr;
    Subscription _drags;
    ShopCells<ShopClothesItemViewModel, &ShopClothesItemViewModel::ItemId> _cells;
    DESCRIBED(ShopClothesView)
};
DESCRIBE(ShopClothesView, tabsParent, itemsParent, rightWrapper, title, rarity, lockedInfoLocalize, lockedInfoWrapper,
         buyButton, buyButtonLabel, adsButton, lockedButton, equipButton, wornLabel, equipButtonLabel,
         unequipButtonLabel, standRotator)

}  // namespace
}  // namespace game
