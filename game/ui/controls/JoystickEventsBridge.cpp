#include "game/ui/controls/JoystickEventsBridge.h"

#include "engine/scene/SceneObject.h"
#include "engine/ui/UiTransform.h"

namespace game {

DESCRIBE(JoystickEventsBridge, rectTransform, downHandlers, upHandlers)

bool JoystickEventsBridge::IsInside(const PointerEvent& event) const {
    UiTransform* area = rectTransform ? rectTransform->AsUi() : Object().GetUiTransform();
    Vector2 place{0};
    return area != nullptr && area->ScreenToLocal(event.Position, place) && area->LocalRect().Contains(place);
}

void JoystickEventsBridge::OnPointerDown(const PointerEvent& event) {
    if (!Object().IsActiveInHierarchy() || !IsInside(event)) return;
    bool isFirst = false;
    _pointerStack.Push(event, isFirst);
    if (!isFirst) return;
    for (const Ref<IPointerDownHandler>& handler : std::vector(downHandlers)) {
        if (handler) handler->OnPointerDown(event);
    }
}
void JoystickEventsBridge::OnPointerUp(const PointerEvent& event) {
    bool isLast = false;
    _pointerStack.Pop(event, isLast);
    if (!isLast) return;
    for (const Ref<IPointerUpHandler>& handler : std::vector(upHandlers)) {
        if (handler) handler->OnPointerUp(event);
    }
}

}  // namespace game
