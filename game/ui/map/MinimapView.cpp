#include "engine/ui/Button.h"
#include "game/ui/binding/ViewRegistration.h"
#include "game/ui/map/MapView.h"

namespace game {
namespace {

class MinimapView : public PopupViewBase<MinimapViewModel> {
protected:
    void Bindings(Binder& bind, MinimapViewModel& model) override {
        bind(model.IsMinimapInvisible, {this, [this](bool isInvisible) { mapView->Object().SetActive(!isInvisible); }});
    }
    void OnBind() override {
        mapView->Bind(ViewModel()->Map);
        _binder(gameMenuButton, ViewModel()->OpenGameMenu);
        ViewModel()->ViewRoot = Ref<Transform>(&GetTransform());
    }

private:
    MapView* mapView = nullptr;
    Button* gameMenuButton = nullptr;
    DESCRIBED(MinimapView)
};
DESCRIBE(MinimapView, mapView, gameMenuButton)
const ViewRegistration<MinimapView> s_view{"MinimapView"};

}  // namespace
}  // namespace game
