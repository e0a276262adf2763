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
    CanvasGroup();
    ~CanvasGroup() override;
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
