/*
 * Views for a cash shop: the popup with its list, amount and back button, a product card, and a
 * preview of a product's content. The popup binds the Products collection to listParent. A card
 * writes its own transform into its model and binds a nested button to a nested model. A click on
 * its ads button goes back to the model as TryShowAds, with the product as the argument.
 */
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "game/ui/binding/ViewBase.h"
#include "game/ui/binding/ViewRegistration.h"
#include "game/ui/common/CommonViews.h"
#include "game/ui/popups/cash/CashPopupViewModels.h"

namespace game {
namespace {

/// A card for a product that may be paid for by watching an ad.
class ShopProductView : public ComponentViewBase<ShopProductViewModel> {
protected:
    void Bindings(Binder& bind, ShopProductViewModel& model) override {
        bind(model.Type,
             {this, [this](ShopProductType type) { _adsRoot->Object().SetActive(type == ShopProductType::Ads); }});
        bind(model.Count, {_countText, [this](int count) { _countText->SetNumber("", count); }});
        // The size is set after each new sprite, because the image would otherwise keep the size
        // of the one before.
        bind(model.ProductIcon, {_productIcon, [this](const Sprite& sprite) {
                                     _productIcon->SetSprite(sprite);
                                     _productIcon->SetNativeSize();
                                 }});
        bind(model.AdsTimer, {_adsTimer, [this](const std::string& time) { _adsTimer->SetText(time); }});
        bind(model.IsCollected, {this, &ShopProductView::ShowCollected});
        // The model is looked up at the moment of the click. Keep hands the subscription to the
        // binder, together with the other bindings.
        bind.Keep(_adsButton->OnClick().Subscribe({this, [this] { ViewModel()->TryShowAds.Execute(ViewModel()); }}));
    }
    void OnBind() override {
        // Lets code that has only the product's model find where its card stands.
        ViewModel()->ViewNode.SetValue(&GetTransform());
        _watchAdProcessingButton->Bind(ViewModel()->WatchAdButton);
    }
    // The nested button was bound by hand in OnBind, so it has to be released by hand too.
    void OnUnbind() override { _watchAdProcessingButton->Unbind(); }

private:
    void ShowCollected(const bool& isCollected) {
        // Products of other types keep these parts as they are. Type is read only when IsCollected
        // reports, so it should be set before that.
        if (ViewModel()->Type.Value() != ShopProductType::Ads) return;
        // Exactly one of the two parts is active, and the count appears together with the
        // collected one.
        _adsNotCollected->Object().SetActive(!isCollected);
        _adsCollected->Object().SetActive(isCollected);
        _countText->Object().SetActive(isCollected);
    }

    Transform* _adsRoot = nullptr;
    Transform* _adsNotCollected = nullptr;
    Transform* _adsCollected = nullptr;
    Button* _adsButton = nullptr;
    Text* _adsTimer = nullptr;
    Text* _countText = nullptr;
    Image* _productIcon = nullptr;
    ProcessingButtonView* _watchAdProcessingButton = nullptr;
    DESCRIBED(ShopProductView)
};
DESCRIBE(ShopProductView, _adsRoot, _adsNotCollected, _adsCollected, _adsButton, _adsTimer, _countText, _productIcon,
         _watchAdProcessingButton)
const ViewRegistration<ShopProductView> s_product{"ShopProductView"};

// Shows a preview picture, an icon and a count. It only follows its model and sends nothing back.
class ShopProductContentView : public ComponentViewBase<ShopProductContentViewModel> {
protected:
    void Bindings(Binder& bind, ShopProductContentViewModel& model) override {
        bind(model.ContentPreview, {contentPreview, &Image::SetSprite});
        bind(model.ProductIcon, {productIcon, &Image::SetSprite});
        bind(model.ProductCount, {productCount, [this](int count) { productCount->SetNumber("", count); }});
    }

private:
    Image* contentPreview = nullptr;
    Image* productIcon = nullptr;
    Text* productCount = nullptr;
    DESCRIBED(ShopProductContentView)
};
DESCRIBE(ShopProductContentView, contentPreview, productIcon, productCount)
const ViewRegistration<ShopProductContentView> s_content{"ShopProductContentView"};

class CashShopPopupView : public PopupViewBase<CashShopPopupViewModel> {
protected:
    void Bindings(Binder& bind, CashShopPopupViewModel& model) override {
        bind(model.Products, listParent, true);
        bind(model.Cash, {cashLabel, [this](int cash) { cashLabel->SetNumber("", cash); }});
        // With the button first, the binding runs from view to model: a press executes Back, while
        // the two bindings above bring the model's values to the view.
        bind(backBtn, model.Back);
    }
    // The popup's own transform is the anchor. It is written on each bind, so a model shown by a
    // new view gets that view's place.
    void OnBind() override { ViewModel()->CashSpawnAnchor.SetValue(&GetTransform()); }

private:
    Transform* listParent = nullptr;
    Text* cashLabel = nullptr;
    Button* backBtn = nullptr;
    DESCRIBED(CashShopPopupView)
};
DESCRIBE(CashShopPopupView, listParent, cashLabel, backBtn)
const ViewRegistration<CashShopPopupView> s_view{"CashShopPopupView"};

}  // namespace
}  // namespace game
