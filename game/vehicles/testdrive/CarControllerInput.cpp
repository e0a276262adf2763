#include "game/vehicles/testdrive/CarControllerInput.h"

#include <algorithm>

#include "engine/base/Geometry.h"
#include "engine/base/Math.h"
#include "engine/input/InputAction.h"
#include "engine/input/InputControls.h"
#include "engine/input/Pointers.h"
#include "engine/loop/Clock.h"
#include "engine/scene/Scene.h"
#include "engine/ui/PointerEvents.h"
#include "game/vehicles/looks/CarLighting.h"
#include "game/vehicles/simulation/AIControls.h"
#include "game/vehicles/simulation/CarController.h"
#include "game/vehicles/simulation/Settings.h"
#include "game/vehicles/testdrive/GameController.h"

namespace game {

DESCRIBE_DERIVED(CarControllerInput, InitializePlayer, HorizontalChangeSpeed, RotateCameraWithMousePressed,
                 UseBindingsFromInputManager, PichUpKey, PichDownKey, NextGearKey, PrevGearKey, SwitchLightsKey,
                 SwitchLeftTurnLightsKey, SwitchRightTurnLightsKey, SwitchAlarmKey, ResetCarKey, RestoreCarKey,
                 ChangeViewKey, HandBrakeKey, BoostKey, EnterExitKey)

bool CarControllerInput::Initialize(VehicleController* vehicle) {
    if (!InitializePlayer::Initialize(vehicle)) return false;
    _carLighting = vehicle->Object().Get<CarLighting>();
    if (vehicle->Object().Get<PositioningAIControl>() == nullptr) vehicle->SetCarControl(&_control);
    return true;
}
void CarControllerInput::Uninitialize() {
    if (Vehicle() != nullptr && Vehicle()->CarControl() == &_control) Vehicle()->SetCarControl(nullptr);
    _carLighting = nullptr;
    InitializePlayer::Uninitialize();
}

void CarControllerInput::NextGear() {
    if (Car() != nullptr) Car()->NextGear();
}
void CarControllerInput::PrevGear() {
    if (Car() != nullptr) Car()->PrevGear();
}
void CarControllerInput::SwitchLights() {
    if (_carLighting) _carLighting->SwitchMainLights();
}
void CarControllerInput::SwitchLeftTurnSignal() {
    if (_carLighting) _carLighting->TurnsEnable(TurnsStates::Left);
}
void CarControllerInput::SwitchRightTurnSignal() {
    if (_carLighting) _carLighting->TurnsEnable(TurnsStates::Right);
}
void CarControllerInput::SwitchAlarm() {
    if (_carLighting) _carLighting->TurnsEnable(TurnsStates::Alarm);
}
void CarControllerInput::ResetCar() {
    if (Vehicle() != nullptr) Vehicle()->ResetVehicle();
}
void CarControllerInput::RestoreCar() {
    if (Vehicle() != nullptr) Vehicle()->RestoreVehicle();
}
void CarControllerInput::TryExitFromCar() {
    if (auto* player = Object().GetInParents<VehiclePlayerController>(true)) player->ExitFromCar();
}

void CarControllerInput::OnUpdate() {
    _control.SetHorizontal(
        MoveTowards(_control.Horizontal(), _targetHorizontal, HorizontalChangeSpeed * Clock::Delta()));
    ReadCamera();
    ReadKeys();
}

void CarControllerInput::ReadCamera() {
    _viewDelta = Vector2{0};
    _manualCameraRotation = false;
    for (const Pointer& pointer : Pointers::All()) {
        const bool isFinger = pointer.Id != 0;
        if (isFinger != GameSettings::IsMobilePlatform()) continue;
        const bool turns =
            isFinger ? pointer.IsDown && !UiInput::IsOverUi(pointer.Id)
                     : (RotateCameraWithMousePressed ? pointer.IsDown : SquaredLength(pointer.Movement) > 0.05f);
        if (!turns) continue;
        _viewDelta = pointer.Movement;
        _manualCameraRotation = true;
        return;
    }
}

void CarControllerInput::ReadKeys() {
    if (auto* scene = Scene::FindFirst<GameController>()) {
        if (InputControls::WentDown("keyboard/f3")) return GameController::RestartScene();
        if (InputControls::WentDown("keyboard/=")) GameController::ChangeTimeScale(0.1f);
        if (InputControls::WentDown("keyboard/-")) GameController::ChangeTimeScale(-0.1f);
        if (InputControls::WentDown("keyboard/n")) return scene->SetNextCar();
    }
    // A touch on the screen takes over the car.
    if (GameSettings::IsMobilePlatform() &&
        std::ranges::any_of(Pointers::All(), [](const Pointer& pointer) { return pointer.IsDown; })) {
        return;
    }
    ReadAxes();
    const struct {
        const char* Action;
        const std::string& Key;
        void (CarControllerInput::*Do)();
    } presses[] = {{"NextGear", NextGearKey, &CarControllerInput::NextGear},
                   {"PrevGear", PrevGearKey, &CarControllerInput::PrevGear},
                   {"SwitchLights", SwitchLightsKey, &CarControllerInput::SwitchLights},
                   {"SwitchLeftTurnLights", SwitchLeftTurnLightsKey, &CarControllerInput::SwitchLeftTurnSignal},
                   {"SwitchRightTurnLights", SwitchRightTurnLightsKey, &CarControllerInput::SwitchRightTurnSignal},
                   {"SwitchAlarm", SwitchAlarmKey, &CarControllerInput::SwitchAlarm},
                   {"ResetCar", ResetCarKey, &CarControllerInput::ResetCar},
                   {"RestoreCar", RestoreCarKey, &CarControllerInput::RestoreCar},
                   {"ChangeView", ChangeViewKey, &CarControllerInput::ChangeView},
                   {"EnterExit", EnterExitKey, &CarControllerInput::TryExitFromCar}};
    for (const auto& [action, key, press] : presses) {
        const InputAction* bound = UseBindingsFromInputManager ? InputAction::Find(action) : nullptr;
        const std::string& path = bound != nullptr && !bound->Bindings.empty() ? bound->Bindings[0].Path : key;
        if (InputControls::WentDown(path)) (this->*press)();
    }
}

void CarControllerInput::ReadAxes() {
    if (UseBindingsFromInputManager) {
        const auto read = [](const char* name) {
            const InputAction* action = InputAction::Find(name);
            return action == nullptr ? 0 : action->Value().x;
        };
        _targetHorizontal = read("Steer");
        SetAcceleration(read("Acceleration"));
        SetBrakeReverse(read("BrakeReverse"));
        SetPitch(read("Pitch"));
        SetHandBrake(read("HandBrake") > 0.5f);
        SetBoost(read("Boost") > 0.5f);
        return;
    }
    const auto either = [](std::string_view key, std::string_view other) {
        return InputControls::IsPressed(key) || InputControls::IsPressed(other) ? 1.0f : 0.0f;
    };
    _targetHorizontal = either("keyboard/d", "keyboard/right") - either("keyboard/a", "keyboard/left");
    const float vertical = either("keyboard/w", "keyboard/up") - either("keyboard/s", "keyboard/down");
    SetAcceleration(std::max(vertical, 0.0f));
    SetBrakeReverse(std::max(-vertical, 0.0f));
    SetPitch(either(PichUpKey, PichUpKey) - either(PichDownKey, PichDownKey));
    SetHandBrake(InputControls::IsPressed(HandBrakeKey));
    SetBoost(InputControls::IsPressed(BoostKey));
}

}  // namespace game
