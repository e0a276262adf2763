#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "game/ui/binding/ViewBase.h"
#include "game/ui/binding/ViewRegistration.h"
#include "game/ui/controls/QuickSlotListView.h"
#include "game/ui/controls/ScreenButton.h"

namespace game {
namespace {

/// A weapon that can be drawn at once.
class QuickSlotView : public ComponentViewBase<QuickSlotViewModel> {
protected:
    void Bindings(Binder& bind, QuickSlotViewModel& model) override {
        bind(model.IsVisible, {this, [this](bool isVisible) { Object().SetActive(isVisible); }});
        bind(model.Icon, {iconView, &Image::SetSprite});
        bind(model.InputActionId, {screenButton, &ScreenButton::SetActionId});
        bind(model.IsSelected, {selected, [this](bool isSelected) { selected->Object().SetActive(isSelected); }});
        bind(model.IsAmmoEnabled, {ammoLabel, [this](bool isEnabled) { ammoLabel->Object().SetActive(isEnabled); }});
        bind(model.SetAmmo, {this, &QuickSlotView::SetAmmo});
    }

private:
    void SetAmmo(int ammoInClip, int ammoInInventory) {
        constexpr int Most = 99999;
        constexpr const char* InfinityCharacter = "∞";
        const bool isEndless = ammoInClip > Most;
        ammoLabel->SetText((isEndless ? InfinityCharacter : std::to_string(ammoInClip)) + "<size=28px>/" +
                           (isEndless || ammoInInventory > Most ? InfinityCharacter : std::to_string(ammoInInventory)));
    }

    Image* iconView = nullptr;
    ScreenButton* screenButton = nullptr;
    Text* ammoLabel = nullptr;
    Transform* selected = nullptr;
    DESCRIBED(QuickSlotView)
};
DESCRIBE(QuickSlotView, iconView, screenButton, ammoLabel, selected)
const ViewRegistration<QuickSlotView> s_view{"QuickSlotView"};

}  // namespace

DESCRIBE(QuickSlotListView, slotsParent, choice)
void QuickSlotListView::Bindings(Binder& bind, QuickSlotListViewModel& model) {
    bind(model.Slots, slotsParent);
    bind(model.HasChoice, {this, [this](bool hasChoice) { choice->Object().SetActive(hasChoice); }});
}

}  // namespace game
