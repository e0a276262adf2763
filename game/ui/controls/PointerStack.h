#pragma once
#include <map>

#include "engine/base/Vector.h"

namespace engine {
struct PointerEvent;
}

namespace game {
using namespace engine;

/// The fingers on a control.
class PointerStack {
public:
    struct PointerData {
        int TotalDrags = 0;
        Vector2 LastDrag{0};  // pixels; the last one that counted
    };

    /// The first finger and the left mouse button count as the same.
    static int GetPointerId(const PointerEvent& event);

    void Push(const PointerEvent& event, bool& isFirstPointerAdded);
    void Pop(const PointerEvent& event, bool& isFirstPointerRemoved);  // removed the last one
    bool TryPop(const PointerEvent& event, Vector2& lastDrag);
    /// False for a finger's first movement, as it has only just started.
    bool TryDrag(const PointerEvent& event);
    bool HasPointer(int pointerId) const { return _pointerIds.contains(pointerId); }
    void Clear() { _pointerIds.clear(); }

private:
    std::map<int, PointerData> _pointerIds;
};

}  // namespace game
