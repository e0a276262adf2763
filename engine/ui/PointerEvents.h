#pragma once
#include "engine/base/Ref.h"
#include "engine/base/Vector.h"
#include "engine/input/Pointers.h"

namespace engine {

class UiTransform;

/// An action of a finger or the mouse on a window. It goes to the touched object, or to its nearest parent that
/// listens: a component with one of the interfaces below. Components may also pass events on by calling these
/// themselves.
struct PointerEvent {
    int Id = 0;  // 0: mouse; fingers from 1
    PointerButton Button = PointerButton::Left;
    Vector2 Position{0};       // pixels
    Vector2 PressPosition{0};  // where it went down
    Vector2 Movement{0};       // since the last event, pixels
    Vector2 Scroll{0};
    int ClickCount = 0;
    bool IsDragging = false;
    Ref<UiTransform> Over;  // the topmost touchable graphic
};

struct IPointerDownHandler {
    virtual ~IPointerDownHandler() = default;
    virtual void OnPointerDown(const PointerEvent& event) = 0;
    /// True for sticks and pedals: they accept a finger that was already there when they appeared, as after a cutscene.
    virtual bool TakesRestingFingers() const { return false; }
};
struct IPointerUpHandler {  // goes to the object that received the down
    virtual ~IPointerUpHandler() = default;
    virtual void OnPointerUp(const PointerEvent& event) = 0;
};
struct IPointerExitHandler {  // the finger left it while down; an up may still follow
    virtual ~IPointerExitHandler() = default;
    virtual void OnPointerExit(const PointerEvent& event) = 0;
};
struct IPointerClickHandler {  // down and up on the same object
    virtual ~IPointerClickHandler() = default;
    virtual void OnPointerClick(const PointerEvent& event) = 0;
};
struct IBeginDragHandler {
    virtual ~IBeginDragHandler() = default;
    virtual void OnBeginDrag(const PointerEvent& event) = 0;
};
struct IDragHandler {
    virtual ~IDragHandler() = default;
    virtual void OnDrag(const PointerEvent& event) = 0;
};
struct IEndDragHandler {
    virtual ~IEndDragHandler() = default;
    virtual void OnEndDrag(const PointerEvent& event) = 0;
};
struct IScrollHandler {
    virtual ~IScrollHandler() = default;
    virtual void OnScroll(const PointerEvent& event) = 0;
};

struct UiInput {
    static float DragThreshold();  // pixels after which a touch is a drag
    static void SetDragThreshold(float pixels);
    static bool IsOverUi(int pointer);  // its touch began on a window, or it is hovering over one
    static UiTransform* Selected();     // set by a press
};

}  // namespace engine
