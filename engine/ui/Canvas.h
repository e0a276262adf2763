#pragma once
#include "engine/base/Event.h"
#include "engine/base/Type.h"
#include "engine/scene/Component.h"

namespace engine {

class UiTransform;

/// A root canvas covers the screen; SceneObject::CreateCanvas makes one. A nested one may take a place of its own in
/// the drawing order.
class Canvas : public Component {
public:
    static constexpr float Height = 1080;  // canvas units; more where the screen is narrower than 16:9
    bool OverridesSorting = false;
    int Order = 0;

    Canvas();
    ~Canvas() override;
    bool IsRoot() const;
    float ScaleFactor() const;  // pixels of a canvas unit

    /// Once per frame, also without a picture: before sizes and places are worked out, and before the windows are
    /// drawn.
    static Event<>& WillLayout();
    static Event<>& WillDraw();
    static void LayoutNow();

    DESCRIBED(Canvas)
};

/// Opacity and touch for all below it.
class CanvasGroup : public Component {
public:
    float Alpha = 1;
    bool IsInteractable = true;
    bool BlocksTouches = true;  // false: fingers go through
    bool IgnoresParents = false;
    float FadeTime = 0;  // s in which it comes into sight when it is switched on, and out of it when switched off
    CanvasGroup();
    ~CanvasGroup() override;
    float Presence() const;  // 0..1, of that fade

protected:
    void OnEnabled() override { _switchedAt = Now(); }
    void OnDisabled() override { _switchedAt = Now(); }

private:
    static float Now();
    float _switchedAt = -1000;  // real time
    DESCRIBED(CanvasGroup)
};

/// Cuts off what its children draw outside of it. Turned, it turns the cut too.
class Mask : public Component {
public:
    float Radius = 0;  // of the corners, canvas units; a large one makes it round
    Mask();
    ~Mask() override;
    DESCRIBED(Mask)
};

}  // namespace engine
