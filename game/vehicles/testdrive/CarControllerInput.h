#pragma once
#include <string>

#include "engine/base/Vector.h"
#include "game/vehicles/simulation/ICarControl.h"
#include "game/vehicles/testdrive/InitializePlayer.h"

namespace game {

class CarLighting;

/// Drives the player's car with keys, a gamepad or the controls on the screen.
class CarControllerInput : public InitializePlayer {
public:
    float HorizontalChangeSpeed = 10;  // 1/s
    bool RotateCameraWithMousePressed = true;
    bool UseBindingsFromInputManager = false;  // use the actions with these names instead of the keys
    std::string PichUpKey = "keyboard/keypad8", PichDownKey = "keyboard/keypad2";
    std::string NextGearKey = "keyboard/leftshift", PrevGearKey = "keyboard/rightshift";
    std::string SwitchLightsKey = "keyboard/l", SwitchLeftTurnLightsKey = "keyboard/q";
    std::string SwitchRightTurnLightsKey = "keyboard/e", SwitchAlarmKey = "keyboard/x";
    std::string ResetCarKey = "keyboard/r", RestoreCarKey = "keyboard/f2", ChangeViewKey = "keyboard/c";
    std::string HandBrakeKey = "keyboard/space", BoostKey = "keyboard/leftalt", EnterExitKey = "keyboard/f";

    const ICarControl& Control() const { return _control; }
    Vector2 ViewDelta() const { return _viewDelta; }  // pixels by which the camera turns in this frame
    bool ManualCameraRotation() const { return _manualCameraRotation; }
    Event<>& OnChangeViewAction() { return _onChangeViewAction; }
    Event<>& OnDestroyAction() { return _onDestroyAction; }

    void SetAcceleration(float value) { _control.SetAcceleration(value); }
    void SetBrakeReverse(float value) { _control.SetBrakeReverse(value); }
    void SetSteer(float value) { _targetHorizontal = value; }
    void SetPitch(float value) { _control.SetPitch(value); }
    void SetHandBrake(bool value) { _control.SetHandBrake(value); }
    void SetBoost(bool value) { _control.SetBoost(value); }
    void NextGear();
    void PrevGear();
    void SwitchLights();
    void SwitchLeftTurnSignal();
    void SwitchRightTurnSignal();
    void SwitchAlarm();
    void ResetCar();
    void RestoreCar();
    void ChangeView() { _onChangeViewAction(); }
    void TryExitFromCar();

    bool Initialize(VehicleController* vehicle) override;
    void Uninitialize() override;

protected:
    void OnUpdate() override;
    void OnDestroyed() override { _onDestroyAction(); }

private:
    void ReadCamera();
    void ReadKeys();
    void ReadAxes();

    ChangableCarControl _control;
    Ref<CarLighting> _carLighting;
    float _targetHorizontal = 0;
    Vector2 _viewDelta{0};
    bool _manualCameraRotation = false;
    Event<> _onChangeViewAction, _onDestroyAction;

    DESCRIBED(CarControllerInput)
};

}  // namespace game
