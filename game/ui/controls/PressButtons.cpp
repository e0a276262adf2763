#include "game/ui/controls/PressButtons.h"

#include <utility>

#include "engine/ui/UiTransform.h"

namespace game {

DESCRIBE(SkillInputButton)
DESCRIBE_DERIVED(ShootInputButton, SkillInputButton, background, handle, isStatic)

void SkillInputButton::Release() {
    if (std::exchange(_pressed, false)) _onRelease();
}

void ShootInputButton::OnPointerDown(const PointerEvent& event) {
    _cachedPosition = handle->AsUi()->AnchoredPosition;
    SkillInputButton::OnPointerDown(event);
}
void ShootInputButton::OnDrag(const PointerEvent& event) {
    if (!IsPressed() || isStatic) return;
    _input = {event.Position.x - background->AsUi()->Size().x, event.Position.y};
    handle->AsUi()->AnchoredPosition = _input;
}
void ShootInputButton::OnPointerUp(const PointerEvent& event) {
    if (!isStatic) handle->AsUi()->AnchoredPosition = _cachedPosition;
    SkillInputButton::OnPointerUp(event);
}
void ShootInputButton::Release() {
    _input = Vector2{0};
    SkillInputButton::Release();
}

}  // namespace game
