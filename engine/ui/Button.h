#pragma once
#include "engine/base/Event.h"
#include "engine/base/Type.h"
#include "engine/scene/Component.h"
#include "engine/ui/PointerEvents.h"

namespace engine {

/// Tells when it was clicked, and sinks a little under the finger.
class Button : public Component,
               public IPointerDownHandler,
               public IPointerUpHandler,
               public IPointerExitHandler,
               public IPointerClickHandler {
public:
    bool IsInteractable = true;
    float PressedScale = 0.95f;
    float DisabledAlpha = 0.45f;  // of its group, when it has one

    Event<>& OnClick() { return _onClick; }
    static Event<>& OnAnyClick();  // for what all buttons have in common, like their sound
    bool IsPressed() const { return _isPressed; }
    void SetInteractable(bool interactable);

    void OnPointerDown(const PointerEvent& event) override;
    void OnPointerUp(const PointerEvent& event) override;
    void OnPointerExit(const PointerEvent& event) override;
    void OnPointerClick(const PointerEvent& event) override;

protected:
    void OnDisabled() override;

private:
    void SetPressed(bool pressed);
    Event<> _onClick;
    bool _isPressed = false;
    Vector3 _scale{1};

    DESCRIBED(Button)
};

/// Switches between two states.
class Toggle : public Component, public IPointerClickHandler {
public:
    bool IsOn = false;
    Ref<Component> Mark;  // shown while it is on
    Event<bool>& OnChanged() { return _onChanged; }
    void SetOn(bool on);
    void OnPointerClick(const PointerEvent& event) override;

protected:
    void OnCreated() override;

private:
    void ShowMark();
    Event<bool> _onChanged;
    DESCRIBED(Toggle)
};

}  // namespace engine
