#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/LocalizedLabel.h"
#include "game/ui/binding/ViewBase.h"
#include "game/ui/binding/ViewRegistration.h"
#include "game/ui/screens/districtProgression/DistrictProgressionViewModels.h"

namespace game {
namespace {

/// Announces something that the player can do from now on.
class UnlockFeatureScreenView : public ScreenViewBase<UnlockFeatureScreenViewModel> {
protected:
    void Bindings(Binder& bind, UnlockFeatureScreenViewModel& model) override {
        bind(model.BodyIcon, {this, [this](const Sprite& sprite) {
                                  bodyIcon->SetSprite(sprite);
                                  bodyIcon->Object().SetActive(!sprite.IsMissing());
                              }});
        bind(model.LocalizedHeaderTextKey, {header, [this](const std::string& term) { header->SetTerm(term); }});
        bind(model.LocalizedBodyTextKey, {body, [this](const std::string& term) { body->SetTerm(term); }});
        bind(model.LocalizedBottomTextKey, {bottom, [this](const std::string& term) { bottom->SetTerm(term); }});
        bind(closeButton, model.Close);
    }

private:
    Button* closeButton = nullptr;
    Image* bodyIcon = nullptr;
    LocalizedLabel* header = nullptr;
    LocalizedLabel* body = nullptr;
    LocalizedLabel* bottom = nullptr;
    DESCRIBED(UnlockFeatureScreenView)
};
DESCRIBE(UnlockFeatureScreenView, closeButton, bodyIcon, header, body, bottom)
const ViewRegistration<UnlockFeatureScreenView> s_view{"UnlockFeatureScreenView"};

}  // namespace
}  // namespace game
