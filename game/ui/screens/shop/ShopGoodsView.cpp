/*
 * Shows goods as cards with a price or an action, for whichever tab the type field names.
 * ShopGoodsView binds the tabs and cards to their parents and tells its model when it is opened or
 * closed. In a card, Price and Action together decide whether the take button shows, so both
 * bindings end in ShowButton. The note label is shared too: Note sets its text, while IsAsking
 * replaces it with a request to press again and later puts it back.
 */
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/LocalizedLabel.h"
#include "engine/ui/Text.h"
#include "engine/ui/Windows.h"
#include "game/ui/binding/ViewBase.h"
#include "game/ui/binding/ViewRegistration.h"
#include "game/ui/screens/shop/QuietPlate.h"
#include "game/ui/screens/shop/ShopViewModels.h"

namespace game {
namespace {

class ShopGoodsItemView : public ComponentViewBase<ShopGoodsItemViewModel> {
protected:
    void Bindings(Binder& bind, ShopGoodsItemViewModel& model) override {
        bind(model.Icon, {icon, &Image::SetSprite});
        bind(model.Title, {title, [this](const std::string& term) { title->SetTerm(term); }});
        bind(model.Note, {note, [this](const std::string& term) { note->SetTerm(term); }});
        bind(model.Amount, amount);
        bind(model.Price, {this, [this](const std::string& text) {
                               // ShowButton reads whether price and action are active, so it has
                               // to run after SetActive. With both texts empty the button goes
                               // away.
                               price->Object().SetActive(!text.empty());
                               price->SetText(text);
                               ShowButton();
                           }});
        bind(model.Action, {this, [this](const std::string& term) {
                                action->Object().SetActive(!term.empty());
                                action->SetTerm(term);
                                ShowButton();
                            }});
        bind(model.IsAvailable,
             {this, [this](bool isAvailable) { ShowQuietPlate(*takeButton, *price, !isAvailable); }});
        bind(model.IsAsking, {this, [this, &model](bool isAsking) {
                                  // When the asking ends, the term is read from the model again,
                                  // so the note returns with its current value.
                                  note->SetTerm(isAsking ? "Shop/PressAgain" : model.Note.Value());
                                  note->Object().Get<Text>()->SetColor(Windows::ColorOf(isAsking ? "gold" : "muted"));
                              }});
        bind(model.IsLook, {this, [this](bool isLook) { tryButton->Object().SetActive(isLook); }});
        bind(takeButton, model.Take);
        bind(tryButton, model.Try);
    }

private:
    void ShowButton() { takeButton->Object().SetActive(price->Object().IsActive() || action->Object().IsActive()); }

    Image* icon = nullptr;
    LocalizedLabel* title = nullptr;
    LocalizedLabel* note = nullptr;
    Text* amount = nullptr;
    Button* takeButton = nullptr;
    Button* tryButton = nullptr;
    Text* price = nullptr;
    LocalizedLabel* action = nullptr;
    DESCRIBED(ShopGoodsItemView)
};
DESCRIBE(ShopGoodsItemView, icon, title, note, amount, takeButton, tryButton, price, action)
const ViewRegistration<ShopGoodsItemView> s_item{"ShopGoodsItemView"};

class ShopGoodsView : public ScreenViewBase<ShopGoodsViewModel>, public IShopWrapper {
public:
    ShopTabType Type() const override { return type; }
    void SetWrapperActive(bool isSelected) override {
        Object().SetActive(isSelected);
        // Closing is reported as well as opening, so a model has to be bound before either call.
        ViewModel()->Opened.Execute(isSelected);
    }

protected:
    void Bindings(Binder& bind, ShopGoodsViewModel& model) override {
        bind(model.Tabs, tabsParent, true);
        bind(model.Items, itemsParent, true);
    }

private:
    // ShopScreenView::Take uses this as the key for the view, so it has to be set before the
    // screen is bound and differ from the types of the other content views.
    ShopTabType type = ShopTabType::Offers;
    Transform* tabsParent = nullptr;
    Transform* itemsParent = nullptr;
    DESCRIBED(ShopGoodsView)
};
DESCRIBE(ShopGoodsView, type, tabsParent, itemsParent)

}  // namespace
}  // namespace game
