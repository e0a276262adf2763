#pragma once
#include "engine/base/Event.h"
#include "engine/base/Type.h"
#include "engine/scene/Component.h"
#include "engine/ui/PointerEvents.h"

namespace game {
using namespace engine;

/// The area around the hero on his stand, where a finger turns him.
class ShopViewStandRotation : public Component, public IBeginDragHandler, public IDragHandler, public IEndDragHandler {
public:
    Event<Vector2>& OnDragAction() { return _onDragAction; }  // pixels since the last event
    Event<>& OnBeginDragAction() { return _onBeginDragAction; }
    Event<>& OnEndDragAction() { return _onEndDragAction; }

    void OnBeginDrag(const PointerEvent&) override { _onBeginDragAction(); }
    void OnDrag(const PointerEvent& event) override { _onDragAction(event.Movement); }
    void OnEndDrag(const PointerEvent&) override { _onEndDragAction(); }

private:
    Event<Vector2> _onDragAction;
    Event<> _onBeginDragAction, _onEndDragAction;
    DESCRIBED(ShopViewStandRotation)
};

}  // namespace game
