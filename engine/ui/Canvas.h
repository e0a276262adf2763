#pragma once
#include "engine/base/Event.h"
#include "engine/base/Type.h"
#include "engine/scene/Component.h"

namespace engine {

class UiTransform;

/// A root canvas covers the screen; SceneObject::CreateCanvas makes one. A nested one can have its own place in the
/// drawing order.
class Canvas : public Component {
public:
    static constexpr float Height = 1080;  // canvas units; more if the part between notches is narrower than 16:9
    bool OverridesSorting = false;
    int Order = 0;

    Canvas();
    ~Canvas() override;
    bool IsRoot() const;
    float ScaleFactor() const;  // pixels per canvas unit

    /// Once per frame, even without a picture: before the layout is calculated, and before the windows are drawn.
    static Event<>& WillLayout();
    static Event<>& WillDraw();
    static void LayoutNow();

    DESCRIBED(Canvas)
};

/// Opacity and touchability of everything below it.
class CanvasGroup : public Component {
public:
    float Alpha = 1;
    bool IsInteractable = true;
    bool BlocksTouches = true;  // false: touches go through
    bool IgnoresParents = false;
    float FadeTime = 0;  // s, to fade in when switched on, and out when switched off
    CanvasGroup();
    ~CanvasGroup() override;
    float Presence() const;  // 0..1, the state of that fade

protected:
    void OnEnabled() override { TurnRound(); }
    void OnDisabled() override { TurnRound(); }

private:
    static float Now();
    float Progress() const;     // of the last fade, in or out
    void TurnRound();           // a fade that hasn't ended yet goes back from where it is
    float _switchedAt = -1000;  // real time
    DESCRIBED(CanvasGroup)
};

/// Clips everything its children draw outside of it. If rotated, so is the clipping.
class Mask : public Component {
public:
    float Radius = 0;  // of the corners, canvas units; a large one makes it circular
    Mask();
    ~Mask() override;
    DESCRIBED(Mask)
};

}  // namespace engine
