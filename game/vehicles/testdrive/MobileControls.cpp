#include "game/vehicles/testdrive/MobileControls.h"

#include <cmath>

#include "engine/base/Geometry.h"
#include "engine/base/Math.h"
#include "engine/loop/Clock.h"
#include "engine/program/Application.h"
#include "engine/scene/Scene.h"
#include "engine/storage/Preferences.h"
#include "engine/ui/Button.h"
#include "engine/ui/Text.h"
#include "engine/ui/UiTransform.h"
#include "game/vehicles/simulation/CarController.h"
#include "game/vehicles/simulation/MathExtentions.h"
#include "game/vehicles/simulation/Settings.h"
#include "game/vehicles/testdrive/CarControllerInput.h"
#include "game/vehicles/testdrive/GameController.h"
#include "game/vehicles/testdrive/InputHelper.h"

namespace game {

DESCRIBE(BaseControls, AccelerationBtn, BrakeReverseBtn, HandBrakeBtn, BoostBtn)
DESCRIBE_DERIVED(ButtonControls, BaseControls, LeftSteerBtn, RightSteerBtn)
DESCRIBE(SteerWheelUI, MaxSteerWheelAngle, SteerWheelToDefaultSpeed)
DESCRIBE_DERIVED(SteerWheelControls, BaseControls, SteerWheelUI)
DESCRIBE(MobileStickUI, StickIcon, MaxRadius, DeadZone)
DESCRIBE_DERIVED(StickControls, BaseControls, Stick)
DESCRIBE(TargetFrameSwitch, CurrentFpsText)
DESCRIBE_DERIVED(AccelerometerControls, BaseControls, DeadZone, MaxAngle, AccelerometerLerpSpeed)
DESCRIBE(MobileUI, UserInput, PlayerController, CurrentControlText, AllControls, NextGearBtn, PrevGearBtn,
         SwitchLightsBtn, SwitchLeftTurnSignalBtn, SwitchRightTurnSignalBtn, SwitchAlarmBtn, ResetCarBtn, ChangeViewBtn,
         RestoreCarBtn, RestartSceneBtn, SetNextCarBtn, ExitFromCar, SelectNextControl)
DESCRIBE(MobileButtonsPanel, CloseY, OpenY, OpenCloseSpeed, OpenButton, CloseButton, RectTR)

// ---- kinds of controls

// Only writes changes, as a gamepad may be in use too.
void BaseControls::OnUpdate() {
    if (!_userInput) return;
    CarControllerInput& input = *_userInput;
    const struct {
        const Ref<Button>& Pedal;
        void (*Press)(CarControllerInput&, bool);
    } pedals[] = {{AccelerationBtn, [](CarControllerInput& of, bool on) { of.SetAcceleration(on ? 1 : 0); }},
                  {BrakeReverseBtn, [](CarControllerInput& of, bool on) { of.SetBrakeReverse(on ? 1 : 0); }},
                  {HandBrakeBtn, [](CarControllerInput& of, bool on) { of.SetHandBrake(on); }},
                  {BoostBtn, [](CarControllerInput& of, bool on) { of.SetBoost(on); }}};
    for (std::size_t i = 0; i < std::size(pedals); ++i) {
        const bool isPressed = pedals[i].Pedal && pedals[i].Pedal->IsPressed();
        if (isPressed != _werePressed[i]) pedals[i].Press(input, isPressed);
        _werePressed[i] = isPressed;
    }
    Steer(input);
}

void ButtonControls::Steer(CarControllerInput& input) {
    const auto share = [](const Ref<Button>& button) { return button && button->IsPressed() ? 1.0f : 0.0f; };
    const float steer = share(RightSteerBtn) - share(LeftSteerBtn);
    if (steer != _steer) input.SetSteer(steer);
    _steer = steer;
}

void SteerWheelControls::Steer(CarControllerInput& input) {
    SteerWheelUI->Turn(input.Car());
    input.SetSteer(SteerWheelUI->HorizontalControl());
}

Vector2 SteerWheelUI::FromCentre(const PointerEvent& event) const {
    return event.Position - Vector2(GetTransform().Position());
}
void SteerWheelUI::OnPointerDown(const PointerEvent& event) {
    _isPressed = true;
    _prevTouchPos = FromCentre(event);
}
void SteerWheelUI::OnDrag(const PointerEvent& event) {
    const Vector2 touch = FromCentre(event);
    const float turned = SignedAngle(Vector3{_prevTouchPos, 0}, Vector3{touch, 0}, {0, 0, 1});
    _currentSteerAngle = Clamp(_currentSteerAngle + turned, -MaxSteerWheelAngle, MaxSteerWheelAngle);
    _prevTouchPos = touch;
}
void SteerWheelUI::Turn(const CarController* car) {
    const bool helps = car != nullptr && car->VehicleDirection() >= 0 && car->CurrentSpeed() > 1;
    const float slide = helps ? car->VelocityAngle() / 90 : 0;
    if (!_isPressed) {
        _currentSteerAngle =
            MoveTowards(_currentSteerAngle, slide * MaxSteerWheelAngle, SteerWheelToDefaultSpeed * Clock::Delta());
    }
    GetTransform().SetLocalRotation(AngleAxis(_currentSteerAngle, {0, 0, 1}));
    _horizontalControl = Clamp(slide - _currentSteerAngle / MaxSteerWheelAngle, -1.0f, 1.0f);
}

void MobileStickUI::OnDrag(const PointerEvent& event) {
    const float scale = std::max(GetTransform().WorldScale().x, 1e-3f);  // pixels per canvas unit
    const Vector2 way = (event.Position - event.PressPosition) / scale;
    const float length = Length(way), share = std::min(length / MaxRadius, 1.0f);
    const Vector2 direction = length > 0 ? way / length : Vector2{0};
    _inputValue = share > DeadZone ? direction * ((share - DeadZone) / (1 - DeadZone)) : Vector2{0};
    if (StickIcon) StickIcon->AsUi()->AnchoredPosition = direction * (share * MaxRadius);
}
void MobileStickUI::LetGo() {
    _isPressed = false;
    _inputValue = Vector2{0};
    if (StickIcon) StickIcon->AsUi()->AnchoredPosition = Vector2{0};
}
void StickControls::Steer(CarControllerInput& input) { input.SetSteer(Stick->InputValue().x); }

void AccelerometerControls::Steer(CarControllerInput& input) {
    const float tilt = InputHelper::GetAccelerometerData().x * 90;
    const float beyond = std::copysign(std::max(std::abs(tilt) - DeadZone, 0.0f), tilt);
    float angle = Clamp(beyond / MaxAngle, -1.0f, 1.0f) * 90;
    const CarController* car = input.Car();
    if (car != nullptr && !car->InHandBrake() && car->VehicleDirection() > 0 && car->CurrentSpeed() > 1)
        angle += car->VelocityAngle();
    _horizontalAxis = Lerp(_horizontalAxis, Clamp(angle / 90, -1.0f, 1.0f), Clock::Delta() * AccelerometerLerpSpeed);
    input.SetSteer(_horizontalAxis);
}

// ---- the whole panel

namespace {

constexpr std::string_view IndexKey = "MobileControlsIndex";
constexpr std::string_view OpenKey = "ButtonsPanelIsOpen";

}  // namespace

void MobileUI::OnCreated() {
    if (!GameSettings::IsMobilePlatform()) return Object().SetActive(false);
    if (AllControls.empty()) {
        for (BaseControls* controls : Object().GetAllInChildren<BaseControls>(true)) AllControls.emplace_back(controls);
    }
    for (const Ref<BaseControls>& controls : AllControls) controls->Init(UserInput.Get());
}

void MobileUI::OnStart() {
    if (!PlayerController) PlayerController = Object().GetInParents<VehiclePlayerController>(true);
    const auto wire = [](const Ref<Button>& button, auto* target, auto method) {
        if (button) button->OnClick().Add({target, method});
    };
    CarControllerInput* input = UserInput.Get();
    wire(SelectNextControl, this, &MobileUI::OnSelectNextControl);
    wire(NextGearBtn, input, &CarControllerInput::NextGear);
    wire(PrevGearBtn, input, &CarControllerInput::PrevGear);
    wire(SwitchLightsBtn, input, &CarControllerInput::SwitchLights);
    wire(SwitchLeftTurnSignalBtn, input, &CarControllerInput::SwitchLeftTurnSignal);
    wire(SwitchRightTurnSignalBtn, input, &CarControllerInput::SwitchRightTurnSignal);
    wire(SwitchAlarmBtn, input, &CarControllerInput::SwitchAlarm);
    wire(ResetCarBtn, input, &CarControllerInput::ResetCar);
    wire(ChangeViewBtn, input, &CarControllerInput::ChangeView);
    wire(RestoreCarBtn, input, &CarControllerInput::RestoreCar);
    wire(RestartSceneBtn, this, [] { GameController::RestartScene(); });
    wire(SetNextCarBtn, this, [] {
        if (auto* scene = Scene::FindFirst<GameController>()) scene->SetNextCar();
    });
    const bool canExit = PlayerController && PlayerController->CanExitFromCar();
    if (ExitFromCar) ExitFromCar->Object().SetActive(canExit);
    if (canExit) wire(ExitFromCar, PlayerController.Get(), &VehiclePlayerController::ExitFromCar);
    SelectControl(Preferences::GetInt(IndexKey));
}

void MobileUI::SelectControl(int index) {
    const int count = static_cast<int>(AllControls.size());
    _selectedIndex = index >= 0 && index < count ? index : 0;  // there may have been more of them
    for (int i = 0; i < count; ++i) {
        SceneObject& controls = AllControls[static_cast<std::size_t>(i)]->Object();
        controls.SetActive(i == _selectedIndex);
        if (i == _selectedIndex && CurrentControlText) CurrentControlText->SetText(controls.Name());
    }
}
void MobileUI::OnSelectNextControl() {
    if (AllControls.empty()) return;
    const int next = MathExtentions::Repeat(_selectedIndex + 1, 0, static_cast<int>(AllControls.size()) - 1);
    Preferences::SetInt(IndexKey, next);
    SelectControl(next);
}

void MobileButtonsPanel::OnStart() {
    OpenButton->OnClick().Add({this, [this] { SetOpen(true); }});
    CloseButton->OnClick().Add({this, [this] { SetOpen(false); }});
    SetOpen(Preferences::GetInt(OpenKey) == 1);
    RectTR->AsUi()->AnchoredPosition.y = _targetY;
}
void MobileButtonsPanel::SetOpen(bool isOpen) {
    _targetY = isOpen ? OpenY : CloseY;
    OpenButton->Object().SetActive(!isOpen);
    CloseButton->Object().SetActive(isOpen);
    Preferences::SetInt(OpenKey, isOpen ? 1 : 0);
}
void MobileButtonsPanel::OnUpdate() {
    float& y = RectTR->AsUi()->AnchoredPosition.y;
    y = MoveTowards(y, _targetY, OpenCloseSpeed * Clock::Delta());
}

// ---- frame rate

void TargetFrameSwitch::OnStart() { SetFrames(GameSettings::IsMobilePlatform() ? 30 : 60); }
void TargetFrameSwitch::OnPointerClick(const PointerEvent&) {
    SetFrames(Application::TargetFrameRate() == 60 ? 30 : 60);
}
void TargetFrameSwitch::SetFrames(int perSecond) {
    Application::SetTargetFrameRate(perSecond);
    if (CurrentFpsText) CurrentFpsText->SetText("Max FPS: " + std::to_string(perSecond));
}

}  // namespace game
