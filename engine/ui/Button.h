#pragma once
#include "engine/base/Event.h"
#include "engine/base/Type.h"
#include "engine/scene/Component.h"
#include "engine/ui/PointerEvents.h"

namespace engine {

/// Reports clicks, and sinks slightly under the finger.
class Button : public Component,
               public IPointerDownHandler,
               public IPointerUpHandler,
               public IPointerExitHandler,
               public IPointerClickHandler {
public:
    bool IsInteractable = true;
    float PressedScale = 0.95f;
    float DisabledAlpha = 0.45f;  // of its group, if it has one

    Event<>& OnClick() { return _onClick; }
    static Event<>& OnAnyClick();  // for things common to all buttons, like their sound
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
