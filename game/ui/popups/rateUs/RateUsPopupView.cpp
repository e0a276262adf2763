#include <vector>

#include "engine/scene/SceneObject.h"
#include "engine/ui/Button.h"
#include "game/ui/binding/ViewBase.h"
#include "game/ui/binding/ViewRegistration.h"
#include "game/ui/popups/rateUs/RateUsPopupViewModel.h"

namespace game {
namespace {

/// A row of stars. Each one's first child is its filled picture.
class RateUsPopupView : public PopupViewBase<RateUsPopupViewModel> {
protected:
    void Bindings(Binder&, RateUsPopupViewModel&) override {}
    void OnBind() override {
        _binder(sendButton, ViewModel()->Send);
        _binder(closeButton, ViewModel()->Close);
        _stars = stars->Object().GetAllInChildren<Button>(true);
        for (std::size_t i = 0; i < _stars.size(); ++i) {
            _binder.Keep(_stars[i]->OnClick().Subscribe({this, [this, i] { Choose(i); }}));
        }
        ViewModel()->Star = 0;
    }

private:
    void Choose(std::size_t chosen) {
        for (std::size_t i = 0; i < _stars.size(); ++i) {
            _stars[i]->GetTransform().Child(0)->Object().SetActive(i <= chosen);
        }
        ViewModel()->Star = static_cast<int>(chosen) + 1;
    }

    Button* sendButton = nullptr;
    Button* closeButton = nullptr;
    Transform* stars = nullptr;
    std::vector<Button*> _stars;
    DESCRIBED(RateUsPopupView)
};
DESCRIBE(RateUsPopupView, sendButton, closeButton, stars)
const ViewRegistration<RateUsPopupView> s_view{"RateUsPopupView"};

}  // namespace
}  // namespace game
