#pragma once
#include <vector>

#include "engine/base/Type.h"
#include "engine/ui/PointerEvents.h"
#include "game/vehicles/testdrive/InitializePlayer.h"

namespace engine {
class Button;
class Text;
}  // namespace engine

namespace game {

class CarControllerInput;

/// One kind of touch controls. All kinds have the same pedals.
class BaseControls : public Component {
public:
    Ref<Button> AccelerationBtn, BrakeReverseBtn, HandBrakeBtn, BoostBtn;  // each may be missing
    void Init(CarControllerInput* userInput) { _userInput = userInput; }

protected:
    void OnUpdate() override;
    virtual void Steer(CarControllerInput& input) = 0;

private:
    Ref<CarControllerInput> _userInput;
    std::vector<bool> _werePressed = std::vector<bool>(4);

    DESCRIBED(BaseControls)
};

class ButtonControls : public BaseControls {
public:
    Ref<Button> LeftSteerBtn, RightSteerBtn;

protected:
    void Steer(CarControllerInput& input) override;

private:
    float _steer = 0;
    DESCRIBED(ButtonControls)
};

/// A steering wheel on the screen. When released, it turns to match the car's slide, without steering.
class SteerWheelUI : public Component, public IPointerDownHandler, public IPointerUpHandler, public IDragHandler {
public:
    float MaxSteerWheelAngle = 90;                                  // degrees
    float SteerWheelToDefaultSpeed = 360;                           // degrees per second
    float HorizontalControl() const { return _horizontalControl; }  // -1 (left) to 1
    void Turn(const CarController* car);                            // called each frame; the car may be missing

    void OnPointerDown(const PointerEvent& event) override;
    void OnPointerUp(const PointerEvent&) override { _isPressed = false; }
    void OnDrag(const PointerEvent& event) override;

private:
    Vector2 FromCentre(const PointerEvent& event) const;

    float _horizontalControl = 0;
    float _currentSteerAngle = 0;  // degrees, to the left
    bool _isPressed = false;
    Vector2 _prevTouchPos{0};

    DESCRIBED(SteerWheelUI)
};
class SteerWheelControls : public BaseControls {
public:
    Ref<game::SteerWheelUI> SteerWheelUI;

protected:
    void Steer(CarControllerInput& input) override;
    DESCRIBED(SteerWheelControls)
};

/// A stick that follows the finger.
class MobileStickUI : public Component, public IPointerDownHandler, public IPointerUpHandler, public IDragHandler {
public:
    Ref<Transform> StickIcon;
    float MaxRadius = 70;                               // canvas units from its middle
    float DeadZone = 0.1f;                              // share of that radius
    Vector2 InputValue() const { return _inputValue; }  // length at most 1
    bool IsPressed() const { return _isPressed; }

    void OnPointerDown(const PointerEvent&) override { _isPressed = true; }
    void OnPointerUp(const PointerEvent&) override { LetGo(); }
    void OnDrag(const PointerEvent& event) override;

protected:
    void OnDisabled() override { LetGo(); }

private:
    void LetGo();

    Vector2 _inputValue{0};
    bool _isPressed = false;

    DESCRIBED(MobileStickUI)
};
class StickControls : public BaseControls {
public:
    Ref<MobileStickUI> Stick;

protected:
    void Steer(CarControllerInput& input) override;
    DESCRIBED(StickControls)
};

/// Touch controls that use the whole device as a steering wheel.
class AccelerometerControls : public BaseControls {
public:
    float DeadZone = 5, MaxAngle = 45;   // degrees
    float AccelerometerLerpSpeed = 500;  // 1/s

protected:
    void Steer(CarControllerInput& input) override;

private:
    float _horizontalAxis = 0;
    DESCRIBED(AccelerometerControls)
};

/// All controls for driving on a phone; missing on other devices.
class MobileUI : public Component {
public:
    Ref<CarControllerInput> UserInput;
    Ref<VehiclePlayerController> PlayerController;  // if missing, the one above it
    Ref<Text> CurrentControlText;
    std::vector<Ref<BaseControls>> AllControls;  // if empty, all below it
    // Any of these buttons may be missing.
    Ref<Button> NextGearBtn, PrevGearBtn, SwitchLightsBtn, SwitchLeftTurnSignalBtn, SwitchRightTurnSignalBtn;
    Ref<Button> SwitchAlarmBtn, ResetCarBtn, ChangeViewBtn, RestoreCarBtn, RestartSceneBtn, SetNextCarBtn, ExitFromCar;
    Ref<Button> SelectNextControl;

    void SelectControl(int index);
    void OnSelectNextControl();

protected:
    void OnCreated() override;
    void OnStart() override;

private:
    int _selectedIndex = 0;
    DESCRIBED(MobileUI)
};

/// Slides in and out, and remembers its state.
class MobileButtonsPanel : public Component {
public:
    float CloseY = 0, OpenY = 0;
    float OpenCloseSpeed = 1000;  // canvas units per second
    Ref<Button> OpenButton, CloseButton;
    Ref<Transform> RectTR;

protected:
    void OnStart() override;
    void OnUpdate() override;

private:
    void SetOpen(bool isOpen);
    float _targetY = 0;
    DESCRIBED(MobileButtonsPanel)
};

/// Switches between 30 and 60 frames a second when touched.
class TargetFrameSwitch : public Component, public IPointerClickHandler {
public:
    Ref<Text> CurrentFpsText;
    void OnPointerClick(const PointerEvent& event) override;

protected:
    void OnStart() override;

private:
    void SetFrames(int perSecond);
    DESCRIBED(TargetFrameSwitch)
};

}  // namespace game
