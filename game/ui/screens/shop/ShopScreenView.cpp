/*
 * Runs the shop screen: a row of tabs and five content views. When the screen is bound, Take files
 * each content view in the model's TabWrappers under its tab type and binds it to its own view
 * model. The screen's model can then show or hide a view through IShopWrapper without knowing its
 * class. Tab clicks and the gamepad's shoulder buttons reach the models as commands. Unbinding the
 * screen clears TabWrappers and unbinds the five views.
 */
#include "engine/input/InputControls.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/LocalizedLabel.h"
#include "game/ui/binding/ViewBase.h"
#include "game/ui/binding/ViewRegistration.h"
#include "game/ui/screens/shop/ShopViewModels.h"
#include "game/ui/screens/shop/ShopViewStandRotation.h"

namespace game {

DESCRIBE(ShopViewStandRotation)

namespace {

class ShopTabView : public ComponentViewBase<ShopTabViewModel> {
protected:
    void Bindings(Binder& bind, ShopTabViewModel& model) override {
        bind(model.Title, {title, [this](const std::string& term) { title->SetTerm(term); }});
        bind(model.Background, {background, &Image::SetSprite});
        bind(model.Icon, {icon, &Image::SetSprite});
        bind(model.IconAlpha, {iconCanvasGroup, [this](float alpha) { iconCanvasGroup->Alpha = alpha; }});
        bind(model.IsLocked, {this, [this](bool isLocked) { locked->Object().SetActive(isLocked); }});
        bind(model.SetWrapperActive, {this, [this](bool isActive) {
                                          // shopCategory is optional; a tab without one ignores
                                          // the change.
                                          if (shopCategory != nullptr) shopCategory->Object().SetActive(isActive);
                                      }});
        bind.Keep(button->OnClick().Subscribe({this, [this] { ViewModel()->OnTabSelected.Execute(ViewModel()); }}));
    }
    void OnBind() override { ViewModel()->ViewObject.SetValue(&Object()); }

private:
    Button* button = nullptr;
    Image* background = nullptr;
    Image* icon = nullptr;
    CanvasGroup* iconCanvasGroup = nullptr;
    LocalizedLabel* title = nullptr;
    Transform* locked = nullptr;
    Ref<Transform> shopCategory;
    DESCRIBED(ShopTabView)
};
DESCRIBE(ShopTabView, button, background, icon, iconCanvasGroup, title, locked, shopCategory)
const ViewRegistration<ShopTabView> s_tab{"ShopTabView"};

/// The tabs at the top, with the contents of the open one below.
class ShopScreenView : public ScreenViewBase<ShopScreenViewModel> {
protected:
    void Bindings(Binder& bind, ShopScreenViewModel& model) override {
        bind(model.Tabs, tabsParent, true);
        bind(model.BackgroundSprite, {background, &Image::SetSprite});
        bind(model.TabBackgroundColor, {tabsBackground, [this](Color color) { tabsBackground->SetColor(color); }});
    }
    void OnBind() override {
        ShopScreenViewModel& model = *ViewModel();
        Take(*shopCurrencyView, model.ShopCurrencyViewModel);
        Take(*shopClothesView, model.ShopClothesViewModel);
        Take(*shopConsumablesView, model.ShopConsumablesViewModel);
        Take(*shopTeamView, model.ShopTeamViewModel);
        Take(*shopOffersView, model.ShopOffersViewModel);
    }
    void OnUnbind() override {
        // Cleared before the views lose their models, so the screen's model holds no wrapper that
        // is already unbound. ShopGoodsView::SetWrapperActive, for one, uses its view model.
        ViewModel()->TabWrappers.Clear();
        for (Transform* content :
             {shopCurrencyView, shopClothesView, shopConsumablesView, shopTeamView, shopOffersView}) {
            // Goes through IView, as the five views needn't share a view model type.
            content->Object().Get<IView>()->Unbind();
        }
    }
    void OnUpdate() override {
        // The two checks are independent: if both buttons go down in one frame, the model gets -1
        // and then 1.
        if (InputControls::WentDown("gamepad/leftShoulder")) ViewModel()->StepTab.Execute(-1);
        if (InputControls::WentDown("gamepad/rightShoulder")) ViewModel()->StepTab.Execute(1);
    }

private:
    // The content's object must have both an IShopWrapper and an IView, as both are used at once.
    // The wrapper is filed under its own Type(), whatever field it came from, so a second view
    // with the same type would replace the first. The model pointer comes by value and is moved on
    // to the view.
    void Take(Transform& content, std::shared_ptr<IViewModel> model) {
        auto* wrapper = content.Object().Get<IShopWrapper>();
        ViewModel()->TabWrappers[wrapper->Type()] = wrapper;
        content.Object().Get<IView>()->BindTo(std::move(model));
    }

    Image* background = nullptr;
    Image* tabsBackground = nullptr;
    Transform* tabsParent = nullptr;
    Transform* shopCurrencyView = nullptr;
    Transform* shopClothesView = nullptr;
    Transform* shopConsumablesView = nullptr;
    Transform* shopTeamView = nullptr;
    Transform* shopOffersView = nullptr;
    DESCRIBED(ShopScreenView)
};
DESCRIBE(ShopScreenView, background, tabsBackground, tabsParent, shopCurrencyView, shopClothesView, shopConsumablesView,
         shopTeamView, shopOffersView)
const ViewRegistration<ShopScreenView> s_view{"ShopScreenView"};

}  // namespace
}  // namespace game
