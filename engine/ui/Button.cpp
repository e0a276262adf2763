#include "engine/ui/Button.h"

#include "engine/scene/SceneObject.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/UiTransform.h"

namespace engine {

DESCRIBE(Button, IsInteractable, PressedScale, DisabledAlpha)
DESCRIBE(Toggle, IsOn, Mark)

void Button::SetInteractable(bool interactable) {
    if (IsInteractable == interactable) return;
    IsInteractable = interactable;
    if (!interactable) SetPressed(false);
    UiTransform* rect = Object().GetUiTransform();
    if (rect != nullptr && rect->Parts.Group != nullptr) rect->Parts.Group->Alpha = interactable ? 1 : DisabledAlpha;
}

void Button::SetPressed(bool pressed) {
    if (_isPressed == pressed) return;
    _isPressed = pressed;
    if (pressed) _scale = GetTransform().LocalScale();
    GetTransform().SetLocalScale(pressed ? _scale * PressedScale : _scale);
}

void Button::OnPointerDown(const PointerEvent&) {
    if (IsInteractable) SetPressed(true);
}
void Button::OnPointerUp(const PointerEvent&) { SetPressed(false); }
void Button::OnPointerExit(const PointerEvent&) { SetPressed(false); }
void Button::OnDisabled() { SetPressed(false); }
void Button::OnPointerClick(const PointerEvent& event) {
    if (!IsInteractable || event.Button != PointerButton::Left) return;
    OnAnyClick()();
    _onClick();  // may destroy the button
}
Event<>& Button::OnAnyClick() {
    static Event<> event;
    return event;
}

void Toggle::OnCreated() { ShowMark(); }
void Toggle::ShowMark() {
    if (Mark) Mark->Object().SetActive(IsOn);
}
void Toggle::SetOn(bool on) {
    if (IsOn == on) return;
    IsOn = on;
    ShowMark();
    _onChanged(on);
}
void Toggle::OnPointerClick(const PointerEvent& event) {
    if (event.Button == PointerButton::Left) SetOn(!IsOn);
}

}  // namespace engine
