/*
 * Shows an amount of cash with a button to the shop, and controls whether it is visible and how
 * high its canvas is sorted. The canvas is raised at once when IsLayerUpper becomes true, but
 * lowered by a delayed routine when it becomes false. Visibility depends on two model properties,
 * so the bindings of both call UpdateVisibility.
 */
#include "engine/loop/Routine.h"
#include "engine/loop/Waits.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Text.h"
#include "game/ui/binding/ViewBase.h"
#include "game/ui/binding/ViewRegistration.h"
#include "game/ui/popups/cash/CashPopupViewModels.h"

namespace game {
namespace {

/// The cash in the safe house. The shop shows it at the top, wherever the player is shopping.
class CashPopupView : public PopupViewBase<CashPopupViewModel> {
protected:
    void Bindings(Binder& bind, CashPopupViewModel& model) override {
        bind(model.Cash, {cashLabel, [this](int cash) { cashLabel->SetNumber("$", cash); }});
        bind(model.IsAddVisible, {this, [this](bool isVisible) { plusImage->Object().SetActive(isVisible); }});
        bind(model.PossibilityOpenShop, {cashShopButton, &Button::SetInteractable});
        bind(model.IsLayerUpper, {this, [this](bool isUpper) {
                                      // A lowering that still waits is stopped first, or it would
                                      // push down a canvas that has just been raised again.
                                      _lowering.Stop();
                                      // The delay is only used while the object is active in the
                                      // scene; otherwise the canvas is lowered immediately.
                                      if (isUpper || !Object().IsActiveInHierarchy()) {
                                          SetLayer(isUpper);
                                      } else {
                                          _lowering = LowerLater();
                                          _lowering.Start(*this);
                                      }
                                      UpdateVisibility();
                                  }});
        bind(model.IsCashInvisible, {this, [this](bool) { UpdateVisibility(); }});
        bind(cashShopButton, model.OpenCashShop);
    }

private:
    void SetLayer(bool isUpper) {
        constexpr int DefaultLayer = 0, UpperLayer = 5;
        cashShopCanvas->OverridesSorting = isUpper;
        cashShopCanvas->Order = isUpper ? UpperLayer : DefaultLayer;
    }
    /// At home the cash stays in sight, so it would disappear behind the shop while that fades out.
    Routine LowerLater() {
        constexpr float ShopIsGone = 0.15f;  // s
        // Real time, so a paused or slowed game doesn't stretch the wait.
        co_await RealSeconds{ShopIsGone};
        SetLayer(false);
    }
    void UpdateVisibility() {
        const CashPopupViewModel& model = *ViewModel();
        // The upper layer wins: the cash is hidden only when IsLayerUpper is false and
        // IsCashInvisible is true.
        cashView->Object().SetActive(model.IsLayerUpper.Value() || !model.IsCashInvisible.Value());
    }

    Text* cashLabel = nullptr;
    Button* cashShopButton = nullptr;
    Transform* plusImage = nullptr;
    Canvas* cashShopCanvas = nullptr;
    Transform* cashView = nullptr;
    Routine _lowering;
    DESCRIBED(CashPopupView)
};
DESCRIBE(CashPopupView, cashLabel, cashShopButton, plusImage, cashShopCanvas, cashView)
const ViewRegistration<CashPopupView> s_view{"CashPopupView"};

}  // namespace
}  // namespace game
