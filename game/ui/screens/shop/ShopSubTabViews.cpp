#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "game/ui/binding/ViewBase.h"
#include "game/ui/binding/ViewRegistration.h"
#include "game/ui/screens/shop/ShopViewModels.h"

namespace game {
namespace {

/// A small tab inside one of the shop's main tabs.
template <class Model> class ShopSubTabView : public ComponentViewBase<Model> {
protected:
    void Bindings(Binder& bind, Model& model) override {
        bind(model.Background, {background, &Image::SetSprite});
        bind(model.Icon, {icon, &Image::SetSprite});
        bind(model.IconAlpha, {iconCanvasGroup, [this](float alpha) { iconCanvasGroup->Alpha = alpha; }});
        bind(model.IsLocked, {this, [this](bool isLocked) { locked->Object().SetActive(isLocked); }});
        bind.Keep(button->OnClick().Subscribe(
            {this, [this] { this->ViewModel()->OnTabSelected.Execute(this->ViewModel()); }}));
    }

    Button* button = nullptr;
    Image* background = nullptr;
    Image* icon = nullptr;
    CanvasGroup* iconCanvasGroup = nullptr;
    Transform* locked = nullptr;
};

class ShopClothesTabView : public ShopSubTabView<ShopClothesTabViewModel> {
    DESCRIBED(ShopClothesTabView)
};
class ShopCurrencyTabView : public ShopSubTabView<ShopCurrencyTabViewModel> {
    DESCRIBED(ShopCurrencyTabView)
};
DESCRIBE(ShopClothesTabView, button, background, icon, iconCanvasGroup, locked)
DESCRIBE(ShopCurrencyTabView, button, background, icon, iconCanvasGroup, locked)
const ViewRegistration<ShopClothesTabView> s_clothes{"ShopClothesTabView"};
const ViewRegistration<ShopCurrencyTabView> s_currency{"ShopCurrencyTabView"};

}  // namespace
}  // namespace game
