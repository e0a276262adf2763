/*
 * Draws the button for interacting with things and the button for an offer. Both popups contain a
 * nested button view with its own model, bound in Bindings and released in OnUnbind. The offer
 * popup also switches between looks by payment mode, and on every update while it is shown it
 * works out a place for itself clear of the boxes that KeepsSignsOff reports.
 */
#include <algorithm>
#include <vector>

#include "engine/scene/SceneObject.h"
#include "engine/ui/Button.h"
#include "engine/ui/LocalizedLabel.h"
#include "engine/ui/Text.h"
#include "engine/ui/UiTransform.h"
#include "game/ui/binding/ViewBase.h"
#include "game/ui/binding/ViewRegistration.h"
#include "game/ui/common/CommonViews.h"
#include "game/ui/popups/interactions/InteractionPopupViewModels.h"
#include "game/ui/widgets/KeepsSignsOff.h"

namespace game {
namespace {

/// The button over anything that the player can interact with.
class InteractionsPopupView : public PopupViewBase<InteractionsPopupViewModel> {
protected:
    // Nothing goes through the binder here, as the nested view does its own binding to the
    // button's model.
    void Bindings(Binder&, InteractionsPopupViewModel& model) override { buttonView->Bind(model.Button); }
    void OnUnbind() override { buttonView->Unbind(); }

private:
    InteractiveButtonView* buttonView = nullptr;
    DESCRIBED(InteractionsPopupView)
};
DESCRIBE(InteractionsPopupView, buttonView)
const ViewRegistration<InteractionsPopupView> s_interactions{"InteractionsPopupView"};

/// How an offer's button looks while it is paid for in this way.
class InteractableOfferViewModeConfig : public Component {
public:
    // Looks are matched by equality, so several with the same mode are shown together.
    InteractableOfferViewMode Mode = InteractableOfferViewMode::Ads;
    Ref<Text> AmountText;  // may be absent
    DESCRIBED(InteractableOfferViewModeConfig)
};
DESCRIBE(InteractableOfferViewModeConfig, Mode, AmountText)

class InteractableOfferPopupView : public PopupViewBase<InteractableOfferPopupViewModel> {
protected:
    void Bindings(Binder& bind, InteractableOfferPopupViewModel& model) override {
        // Has to come before the bindings, whose handlers walk this list. Inactive looks belong in
        // it too, since the Mode handler turns off those that do not match.
        _looks = Object().GetAllInChildren<InteractableOfferViewModeConfig>(true);
        bind(model.InteractionButtonLabel,
             {buttonLabel, [this](const std::string& term) { buttonLabel->SetTerm(term); }});
        bind(model.IsButtonActive, {this, [this](bool isActive) { root->Object().SetActive(isActive); }});
        bind(model.Mode, {this, [this](InteractableOfferViewMode mode) {
                              for (auto* look : _looks) look->Object().SetActive(look->Mode == mode);
                          }});
        bind(model.ResourceAmount, {this, [this](int amount) {
                                        // Looks that are off get the amount as well, so a later
                                        // change of mode shows the right number without a new one
                                        // being sent.
                                        for (auto* look : _looks) {
                                            if (look->AmountText) look->AmountText->SetNumber("", amount);
                                        }
                                    }});
        bind(button, model.InteractionClick);
        watchAdProcessingButton->Bind(model.WatchAdButton);
    }
    void OnUnbind() override { watchAdProcessingButton->Unbind(); }
    // The place is worked out anew on every update, so it follows changes in the boxes or the
    // screen; a hidden button skips the work.
    void OnUpdate() override {
        if (root->Object().IsActive()) StandClear();
    }

private:
    /// Above the weapons, which reach under it on a narrow phone.
    void StandClear() {
        constexpr float Lowest = 190, Room = 12;  // canvas units
        UiTransform& place = *root->AsUi();
        const Rect screen = place.UiParent()->LocalRect();
        const Vector2 size = button->GetTransform().AsUi()->Size();
        std::vector<Rect> boxes;
        // The boxes are tested against a rectangle in the parent's local space, so they have to be
        // in that space as well.
        KeepsSignsOff::AddBoxes(*place.UiParent(), Room, boxes);
        // Sorting by lower edge makes one upward pass enough. Take a button 80 high at 190, and
        // boxes at 150-220 and 280-350: the first lifts it to 220, where it meets the second and
        // goes on to 350. In the opposite order, the box at 280 would be passed over before the
        // button had moved into it.
        std::ranges::sort(boxes, {}, [](const Rect& box) { return box.Min.y; });
        // The first choice: centred across the parent, with its lower edge 190 units above the
        // bottom.
        Rect taken{{screen.Centre().x - size.x / 2, screen.Min.y + Lowest}, size};
        for (const Rect& box : boxes) {
            if (box.Overlaps(taken)) taken.Min.y = box.Max().y;
        }
        // Turned back into a distance from the parent's lower edge, 190 when nothing is in the
        // way. This counts on the root being anchored to that edge.
        place.AnchoredPosition.y = taken.Min.y - screen.Min.y;
    }

    Transform* root = nullptr;
    Button* button = nullptr;
    LocalizedLabel* buttonLabel = nullptr;
    ProcessingButtonView* watchAdProcessingButton = nullptr;
    // Gathered afresh on each bind; the components belong to the scene, not to this list.
    std::vector<InteractableOfferViewModeConfig*> _looks;
    DESCRIBED(InteractableOfferPopupView)
};
DESCRIBE(InteractableOfferPopupView, root, button, buttonLabel, watchAdProcessingButton)
const ViewRegistration<InteractableOfferPopupView> s_offer{"InteractableOfferPopupView"};

}  // namespace
}  // namespace game
