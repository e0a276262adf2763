#include "game/ui/controls/Joystick.h"

#include "engine/base/Errors.h"
#include "engine/base/Geometry.h"
#include "engine/base/Log.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/Canvas.h"

namespace game {

DESCRIBE_DERIVED(Joystick, ScreenControl, _controlPath, handleRange, deadZone, axisOptions, snapX, snapY, background,
                 handle)
DESCRIBE_DERIVED(FixedJoystick, Joystick)
DESCRIBE_DERIVED(FloatingJoystick, Joystick, _isJoystickStatic, _initialAnchoredPosition)
DESCRIBE_DERIVED(DynamicJoystick, Joystick, moveThreshold)
DESCRIBE_DERIVED(VariableJoystick, Joystick, moveThreshold, joystickType, fixedPosition)

UiTransform& Joystick::Background() const {
    UiTransform* base = background ? background->AsUi() : nullptr;
    if (base == nullptr) throw InvalidOperationError("The joystick " + Object().Name() + " has no background");
    return *base;
}
void Joystick::MoveBackground(Vector2 anchoredPosition) { Background().AnchoredPosition = anchoredPosition; }

void Joystick::OnStart() {
    IsEnabled = true;
    SetHandleRange(handleRange);
    SetDeadZone(deadZone);
    UiTransform* own = Object().GetUiTransform();
    _canvas = own == nullptr ? nullptr : own->NearestCanvas();
    if (_canvas == nullptr) {
        Log::Error("The Joystick is not placed inside a canvas");
        return;
    }
    Background().Pivot = Vector2{0.5f};
    if (UiTransform* knob = handle ? handle->AsUi() : nullptr) {
        knob->AnchorMin = knob->AnchorMax = knob->Pivot = Vector2{0.5f};
        knob->AnchoredPosition = Vector2{0};
    }
}

void Joystick::OnPointerDown(const PointerEvent& event) {
    if (!IsEnabled) return;
    _drag = true;
    OnDrag(event);
}

void Joystick::OnDrag(const PointerEvent& event) {
    if (!IsEnabled || !_drag || _canvas == nullptr) return;
    UiTransform& base = Background();
    base.Settle();
    const Vector3 origin = base.Position();
    const Vector2 radius = base.Size() * 0.5f;
    _input = (event.Position - Vector2{origin.x, origin.y}) / (radius * _canvas->ScaleFactor());
    if (axisOptions == game::AxisOptions::Horizontal) _input.y = 0;
    if (axisOptions == game::AxisOptions::Vertical) _input.x = 0;
    HandleInput(Length(_input), Normalized(_input), radius);
    if (UiTransform* knob = handle ? handle->AsUi() : nullptr) knob->AnchoredPosition = _input * radius * handleRange;
    SendValue(Direction());
}

void Joystick::OnPointerUp(const PointerEvent&) { Release(); }
void Joystick::Release() {
    if (!IsEnabled) return;
    _drag = false;
    _input = Vector2{0};
    if (UiTransform* knob = handle ? handle->AsUi() : nullptr) knob->AnchoredPosition = Vector2{0};
    SendValue(Direction());
}

void Joystick::HandleInput(float magnitude, Vector2 normalised, Vector2 /*radius*/) {
    if (magnitude <= deadZone) {
        _input = Vector2{0};
    } else if (magnitude > 1) {
        _input = normalised;
    }
}

float Joystick::SnapFloat(float value, game::AxisOptions axis) const {
    if (value == 0) return 0;
    if (axisOptions == game::AxisOptions::Both) {
        const float fromUp = Angle(_input, Vector2{0, 1});
        const bool isAcross = axis == game::AxisOptions::Horizontal ? fromUp < 22.5f || fromUp > 157.5f
                                                                    : fromUp > 67.5f && fromUp < 112.5f;
        if (isAcross) return 0;
    }
    return value > 0 ? 1 : -1;
}
float Joystick::Horizontal() const { return snapX ? SnapFloat(_input.x, game::AxisOptions::Horizontal) : _input.x; }
float Joystick::Vertical() const { return snapY ? SnapFloat(_input.y, game::AxisOptions::Vertical) : _input.y; }

Vector2 Joystick::ScreenPointToAnchoredPosition(Vector2 pixels) const {
    UiTransform* own = Object().GetUiTransform();
    Vector2 local{0};
    if (own == nullptr || !own->ScreenToLocal(pixels, local)) return Vector2{0};
    return local - Background().AnchorMax * own->Size() + own->Pivot * own->Size();
}

// ---- floating

void FloatingJoystick::SetInitialAnchoredPosition(Vector2 position) {
    _initialAnchoredPosition = position;
    MoveBackground(position);
}
void FloatingJoystick::OnEnabled() { MoveBackground(_initialAnchoredPosition); }
void FloatingJoystick::OnPointerDown(const PointerEvent& event) {
    MoveBackground(_isJoystickStatic ? _initialAnchoredPosition : ScreenPointToAnchoredPosition(event.Position));
    Joystick::OnPointerDown(event);
}
void FloatingJoystick::OnPointerUp(const PointerEvent& event) {
    if (!_isJoystickStatic) MoveBackground(_initialAnchoredPosition);
    Joystick::OnPointerUp(event);
}
void FloatingJoystick::OnDisabled() {
    if (!_isJoystickStatic) MoveBackground(_initialAnchoredPosition);
    Release();
    Joystick::OnDisabled();
}

// ---- dynamic

void DynamicJoystick::OnStart() {
    SetMoveThreshold(moveThreshold);
    Joystick::OnStart();
    Background().Object().SetActive(false);
}
void DynamicJoystick::OnPointerDown(const PointerEvent& event) {
    MoveBackground(ScreenPointToAnchoredPosition(event.Position));
    Background().Object().SetActive(true);
    Joystick::OnPointerDown(event);
}
void DynamicJoystick::OnPointerUp(const PointerEvent& event) {
    Background().Object().SetActive(false);
    Joystick::OnPointerUp(event);
}
void DynamicJoystick::HandleInput(float magnitude, Vector2 normalised, Vector2 radius) {
    if (magnitude > moveThreshold) {
        MoveBackground(Background().AnchoredPosition + normalised * (magnitude - moveThreshold) * radius);
    }
    Joystick::HandleInput(magnitude, normalised, radius);
}

// ---- variable

void VariableJoystick::OnStart() {
    SetMoveThreshold(moveThreshold);
    Joystick::OnStart();
    fixedPosition = Background().AnchoredPosition;
    SetMode(joystickType);
}
void VariableJoystick::SetMode(JoystickType type) {
    joystickType = type;
    if (type == JoystickType::Fixed) MoveBackground(fixedPosition);
    Background().Object().SetActive(type == JoystickType::Fixed);
}
void VariableJoystick::OnPointerDown(const PointerEvent& event) {
    if (joystickType != JoystickType::Fixed) {
        MoveBackground(ScreenPointToAnchoredPosition(event.Position));
        Background().Object().SetActive(true);
    }
    Joystick::OnPointerDown(event);
}
void VariableJoystick::OnPointerUp(const PointerEvent& event) {
    if (joystickType != JoystickType::Fixed) Background().Object().SetActive(false);
    Joystick::OnPointerUp(event);
}
void VariableJoystick::HandleInput(float magnitude, Vector2 normalised, Vector2 radius) {
    if (joystickType == JoystickType::Dynamic && magnitude > moveThreshold) {
        MoveBackground(Background().AnchoredPosition + normalised * (magnitude - moveThreshold) * radius);
    }
    Joystick::HandleInput(magnitude, normalised, radius);
}

}  // namespace game
