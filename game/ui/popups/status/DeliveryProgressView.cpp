#include <string>

#include "engine/ui/Text.h"
#include "game/common/routines/CoroutineRunnerRoot.h"
#include "game/ui/binding/ViewBase.h"
#include "game/ui/binding/ViewRegistration.h"
#include "game/ui/popups/DeliveryProgressViewModel.h"
#include "game/ui/screens/battle/LitSlots.h"

namespace game {
namespace {

/// Shows how many of the deliveries have arrived: a slot lights up for each, and a label counts them.
class DeliveryProgressView : public PopupViewBase<DeliveryProgressViewModel> {
protected:
    void Bindings(Binder& bind, DeliveryProgressViewModel& model) override {
        _slots.SetItems(*items);
        bind(model.MaxItemsCount, {this, [this](int count) {
                                       if (_canShowView) _slots.ShowFirst(count);
                                   }});
        bind(model.CurrentItemIndex, {this, &DeliveryProgressView::ShowArrived});
        bind(model.CanShow, {this, [this](bool canShow) { _canShowView = canShow; }});
        bind(model.Clear, {this, &DeliveryProgressView::HideAll});
    }
    void OnBind() override { HideAll(); }

private:
    void ShowArrived(int count) {
        if (!_canShowView) return;
        ViewGroup()->Alpha = 1;
        if (count < 1) return;
        _slots.Light(count - 1);
        if (_progress == nullptr) _progress = CoroutineRunnerRoot::Instance().GetContainer();
        const std::string text = std::to_string(count) + "/" + std::to_string(ViewModel()->MaxItemsCount.Value());
        _progress->Start(
            Swelling::Play({deliveryProgressScaleDelay, deliveryProgressScaleTime, deliveryProgressScaleMultiplier},
                           deliveryProgressLabel, text));
    }
    void HideAll() {
        _slots.HideAll();
        ViewGroup()->Alpha = 0;
    }

    Text* deliveryProgressLabel = nullptr;
    float deliveryProgressScaleDelay = 0.25f, deliveryProgressScaleTime = 0.1f;  // s
    float deliveryProgressScaleMultiplier = 1.5f;
    Transform* items = nullptr;
    LitSlots _slots;
    ICoroutineContainer* _progress = nullptr;
    bool _canShowView = false;
    DESCRIBED(DeliveryProgressView)
};
DESCRIBE(DeliveryProgressView, deliveryProgressLabel, deliveryProgressScaleDelay, deliveryProgressScaleTime,
         deliveryProgressScaleMultiplier, items)
const ViewRegistration<DeliveryProgressView> s_view{"DeliveryProgressView"};

}  // namespace
}  // namespace game
