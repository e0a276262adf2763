#pragma once
#include "engine/base/Event.h"
#include "engine/base/Ref.h"
#include "engine/base/Type.h"
#include "engine/scene/Component.h"
#include "engine/scene/Transform.h"
#include "engine/ui/PointerEvents.h"

namespace game {
using namespace engine;

/// Reports every frame while it is held, and once when it no longer is: the finger lifted or slid off, or the button
/// was hidden.
class SkillInputButton : public Component,
                         public IPointerDownHandler,
                         public IPointerUpHandler,
                         public IPointerExitHandler {
public:
    Event<>& OnPress() { return _onPress; }
    Event<>& OnRelease() { return _onRelease; }
    void Reset() { Release(); }
    void OnPointerDown(const PointerEvent&) override { _pressed = true; }
    void OnPointerUp(const PointerEvent&) override { Release(); }
    void OnPointerExit(const PointerEvent&) override { Release(); }

protected:
    void OnUpdate() override {
        if (_pressed) _onPress();
    }
    void OnDisabled() override { Release(); }
    bool IsPressed() const { return _pressed; }
    virtual void Release();

private:
    Event<> _onPress, _onRelease;
    bool _pressed = false;
    DESCRIBED(SkillInputButton)
};

/// A button to shoot and aim with. Its handle follows the finger, then returns.
class ShootInputButton : public SkillInputButton, public IDragHandler {
public:
    void OnPointerDown(const PointerEvent& event) override;
    void OnPointerUp(const PointerEvent& event) override;
    void OnDrag(const PointerEvent& event) override;

protected:
    void Release() override;

private:
    Ref<Transform> background, handle;
    bool isStatic = false;
    Vector2 _input{0}, _cachedPosition{0};
    DESCRIBED(ShootInputButton)
};

}  // namespace game
