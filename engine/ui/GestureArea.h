#pragma once
#include <vector>

#include "engine/base/Event.h"
#include "engine/base/Type.h"
#include "engine/base/Vector.h"
#include "engine/scene/Component.h"
#include "engine/ui/PointerEvents.h"

namespace engine {

/// One frame of two fingers moving apart or together. The mouse wheel does the same, with both at the pointer.
struct Pinch {
    float Scale = 1;  // distance relative to the frame before
    struct Finger {
        Vector2 Position{0}, Movement{0};  // pixels
    } First, Second;
};

/// Recognises finger gestures on its rectangle: taps, pinches and drags. The last two may happen together.
class GestureArea : public Component, public IPointerDownHandler, public IPointerUpHandler, public IScrollHandler {
public:
    float DragThreshold = 0.05f;  // inches after which a touch is a drag

    Event<Vector2>& OnTapped() { return _onTapped; }  // the place, once the finger is lifted
    Event<const Pinch&>& OnPinching() { return _onPinching; }
    Event<>& OnPinched() { return _onPinched; }
    Event<Vector2>& OnDragging() { return _onDragging; }  // pixels since the frame before
    Event<>& OnDragged() { return _onDragged; }

    void OnPointerDown(const PointerEvent& event) override;
    void OnPointerUp(const PointerEvent& event) override;
    void OnScroll(const PointerEvent& event) override;

protected:
    void OnUpdate() override;
    void OnDisabled() override;

private:
    void EndPinch();
    void EndDrag();

    std::vector<int> _fingers;  // in the order they touched
    Vector2 _way{0};            // of all together, since the first touch
    float _start = 0;           // s
    bool _canBeTap = false, _isPinching = false, _isDragging = false;
    Event<Vector2> _onTapped, _onDragging;
    Event<const Pinch&> _onPinching;
    Event<> _onPinched, _onDragged;

    DESCRIBED(GestureArea)
};

}  // namespace engine
