/*
 * Shows or hides a view through its canvas group and leaves the scene object active, so an
 * invisible window still counts as shown for WindowBase::Show.
 */
#include "game/ui/binding/ViewBase.h"

#include "engine/ui/UiTransform.h"

namespace game {

CanvasGroup* ViewCore::ViewGroup() const {
    UiTransform* rect = Object().GetUiTransform();
    return rect == nullptr ? nullptr : rect->Parts.Group;
}

void ViewCore::SetVisible(bool visible) {
    CanvasGroup* group = ViewGroup();
    if (group == nullptr) return;  // without a group it can't be hidden
    group->Alpha = visible ? 1 : 0;
    group->IsInteractable = group->BlocksTouches = visible;
}

}  // namespace game
