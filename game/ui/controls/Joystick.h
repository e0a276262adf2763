#pragma once
#include "engine/base/Ref.h"
#include "engine/scene/Transform.h"
#include "engine/ui/PointerEvents.h"
#include "engine/ui/UiTransform.h"
#include "game/ui/controls/ScreenControl.h"

namespace engine {
class Canvas;
}

namespace game {

enum class AxisOptions { Both, Horizontal, Vertical };
DESCRIBE_ENUM(AxisOptions, Both, Horizontal, Vertical)

/// A knob that a finger pushes away from the middle of its base, to steer the hero or a car.
class Joystick : public ScreenControl, public IPointerDownHandler, public IDragHandler, public IPointerUpHandler {
public:
    bool IsEnabled = false;  // true once it has started

    const std::string& ControlPath() const override { return _controlPath; }
    float HandleRange() const { return handleRange; }
    void SetHandleRange(float range) { handleRange = range < 0 ? -range : range; }
    float DeadZone() const { return deadZone; }
    void SetDeadZone(float zone) { deadZone = zone < 0 ? -zone : zone; }
    game::AxisOptions Axes() const { return axisOptions; }
    void SetAxes(game::AxisOptions axes) { axisOptions = axes; }
    bool SnapX() const { return snapX; }
    void SetSnapX(bool snap) { snapX = snap; }
    bool SnapY() const { return snapY; }
    void SetSnapY(bool snap) { snapY = snap; }

    float Horizontal() const;
    float Vertical() const;
    Vector2 Direction() const { return {Horizontal(), Vertical()}; }  // length at most 1

    void OnPointerDown(const PointerEvent& event) override;
    bool TakesRestingFingers() const override { return true; }
    void OnDrag(const PointerEvent& event) override;
    void OnPointerUp(const PointerEvent& event) override;

protected:
    void OnStart() override;
    virtual void HandleInput(float magnitude, Vector2 normalised, Vector2 radius);
    void Release();
    Vector2 ScreenPointToAnchoredPosition(Vector2 pixels) const;
    UiTransform& Background() const;  // the knob's base; throws if there is none
    void MoveBackground(Vector2 anchoredPosition);

private:
    float SnapFloat(float value, game::AxisOptions axis) const;

    std::string _controlPath = "screen/move";
    float handleRange = 1;  // how far the knob goes, in radii of its base
    float deadZone = 0;     // 0..1
    game::AxisOptions axisOptions = game::AxisOptions::Both;
    bool snapX = false, snapY = false;  // to -1, 0 or 1
    Ref<Transform> background, handle;
    engine::Canvas* _canvas = nullptr;
    bool _drag = false;
    Vector2 _input{0};

    DESCRIBED(Joystick)
};

/// A stick on the screen that stays where it is.
class FixedJoystick : public Joystick {
    DESCRIBED(FixedJoystick)
};

/// A stick on the screen that jumps under the finger, and returns.
class FloatingJoystick : public Joystick {
public:
    Vector2 InitialAnchoredPosition() const { return _initialAnchoredPosition; }
    void SetInitialAnchoredPosition(Vector2 position);
    void OnPointerDown(const PointerEvent& event) override;
    void OnPointerUp(const PointerEvent& event) override;

protected:
    void OnEnabled() override;
    void OnDisabled() override;

private:
    bool _isJoystickStatic = false;  // true: it doesn't jump
    Vector2 _initialAnchoredPosition{0};

    DESCRIBED(FloatingJoystick)
};

/// A stick on the screen that is hidden until it is touched; it follows a finger that goes too far.
class DynamicJoystick : public Joystick {
public:
    float MoveThreshold() const { return moveThreshold; }
    void SetMoveThreshold(float threshold) { moveThreshold = threshold < 0 ? -threshold : threshold; }
    void OnPointerDown(const PointerEvent& event) override;
    void OnPointerUp(const PointerEvent& event) override;

protected:
    void OnStart() override;
    void HandleInput(float magnitude, Vector2 normalised, Vector2 radius) override;

private:
    float moveThreshold = 1;  // radii

    DESCRIBED(DynamicJoystick)
};

enum class JoystickType { Fixed, Floating, Dynamic };
DESCRIBE_ENUM(JoystickType, Fixed, Floating, Dynamic)

/// A stick on the screen of any of the three kinds, whichever the player prefers.
class VariableJoystick : public Joystick {
public:
    float MoveThreshold() const { return moveThreshold; }
    void SetMoveThreshold(float threshold) { moveThreshold = threshold < 0 ? -threshold : threshold; }
    void SetMode(JoystickType type);
    void OnPointerDown(const PointerEvent& event) override;
    void OnPointerUp(const PointerEvent& event) override;

protected:
    void OnStart() override;
    void HandleInput(float magnitude, Vector2 normalised, Vector2 radius) override;

private:
    float moveThreshold = 1;  // radii
    JoystickType joystickType = JoystickType::Fixed;
    Vector2 fixedPosition{0};

    DESCRIBED(VariableJoystick)
};

}  // namespace game
