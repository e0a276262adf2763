#pragma once
#include "engine/ui/PointerEvents.h"
#include "game/ui/controls/PointerStack.h"
#include "game/ui/controls/ScreenControl.h"

namespace game {

/// The part of the screen where a finger turns the camera.
class RotationJoystick : public ScreenControl, public IBeginDragHandler, public IDragHandler, public IEndDragHandler {
public:
    const std::string& ControlPath() const override { return _controlPath; }
    void OnBeginDrag(const PointerEvent& event) override;
    void OnDrag(const PointerEvent& event) override;
    void OnEndDrag(const PointerEvent& event) override;

    /// How far a movement in pixels turns the camera. The first event after a change between left and right is dropped.
    Vector2 GetOffset(Vector2 delta);
    Vector2 OffsetOf(Vector2 delta) const { return NormalizePoint(delta) * Vector2{_sensitivityX, _sensitivityY}; }
    static Vector2 NormalizePoint(Vector2 point) { return point / GetDPI(); }  // in inches that the finger moved
    static float GetDPI();

protected:
    void OnStart() override;
    void OnDisabled() override { _pointerStack.Clear(); }

private:
    std::string _controlPath = "screen/look/delta";
    float sensitivityX = 400;  // per inch that the finger moves
    float sensitivityY = 320;
    bool inverseY = false;
    PointerStack _pointerStack;
    float _sensitivityX = 0, _sensitivityY = 0;
    Vector2 _lastOffset{0};

    DESCRIBED(RotationJoystick)
};

}  // namespace game
