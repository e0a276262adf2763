#include "game/ui/controls/RotationJoystick.h"

#include "engine/program/Device.h"

namespace game {

DESCRIBE_DERIVED(RotationJoystick, ScreenControl, _controlPath, sensitivityX, sensitivityY, inverseY)

void RotationJoystick::OnStart() {
    _sensitivityX = sensitivityX;
    _sensitivityY = inverseY ? -sensitivityY : sensitivityY;
}

void RotationJoystick::OnBeginDrag(const PointerEvent& event) {
    bool isFirst = false;
    _pointerStack.Push(event, isFirst);
}
void RotationJoystick::OnDrag(const PointerEvent& event) {
    if (_pointerStack.TryDrag(event)) SendValue(GetOffset(event.Movement));
}
void RotationJoystick::OnEndDrag(const PointerEvent& event) {
    Vector2 last{0};
    _pointerStack.TryPop(event, last);
}

float RotationJoystick::GetDPI() {
    const float dots = Device::DotsPerInch();
    return dots > 0 ? dots : 160;
}

Vector2 RotationJoystick::GetOffset(Vector2 delta) {
    const Vector2 offset = OffsetOf(delta);
    const Vector2 last = std::exchange(_lastOffset, offset);
    return offset.x * last.x < 0 ? Vector2{0} : offset;
}

}  // namespace game
