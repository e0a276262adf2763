#include "game/ui/controls/PointerStack.h"

#include "engine/ui/PointerEvents.h"

namespace game {

int PointerStack::GetPointerId(const PointerEvent& event) {
    if (event.Id > 0) return event.Id - 1;
    return event.Button == PointerButton::Left ? 0 : event.Button == PointerButton::Right ? -1 : -2;
}

void PointerStack::Push(const PointerEvent& event, bool& isFirstPointerAdded) {
    isFirstPointerAdded = _pointerIds.empty();
    _pointerIds.try_emplace(GetPointerId(event));
}

void PointerStack::Pop(const PointerEvent& event, bool& isFirstPointerRemoved) {
    isFirstPointerRemoved = _pointerIds.erase(GetPointerId(event)) > 0 && _pointerIds.empty();
}

bool PointerStack::TryPop(const PointerEvent& event, Vector2& lastDrag) {
    auto found = _pointerIds.find(GetPointerId(event));
    lastDrag = found == _pointerIds.end() ? Vector2{0} : found->second.LastDrag;
    if (found == _pointerIds.end()) return false;
    _pointerIds.erase(found);
    return true;
}

bool PointerStack::TryDrag(const PointerEvent& event) {
    auto found = _pointerIds.find(GetPointerId(event));
    if (found == _pointerIds.end()) return false;
    PointerData& pointer = found->second;
    if (pointer.TotalDrags++ == 0) return false;
    pointer.LastDrag = event.Movement;
    return true;
}

}  // namespace game
