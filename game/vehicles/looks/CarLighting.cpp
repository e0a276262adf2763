/*
 * Sorts the lamps below a car by type and switches them. OnUpdate compares braking and reversing
 * with the previous frame and acts on a change, while main lights and turn signals wait for a
 * call. Both turn signals and the alarm share one blinking routine and one list of active lamps,
 * so a new signal replaces the old one. Switching is passed on to the additional lighting if there
 * is one.
 */
#include "game/vehicles/looks/CarLighting.h"

#include <utility>

#include "engine/loop/Waits.h"
#include "engine/scene/SceneObject.h"
#include "game/vehicles/simulation/CarController.h"
#include "game/vehicles/simulation/CarController_Simplify.h"

namespace game {
namespace {

// Off would come out as Alarm too, so callers rule it out first.
CarLightType LightOf(TurnsStates state) {
    return state == TurnsStates::Left    ? CarLightType::TurnLeft
           : state == TurnsStates::Right ? CarLightType::TurnRight
                                         : CarLightType::Alarm;
}

}  // namespace

DESCRIBE(CarLighting, TurnsSwitchHalfRepeatTime)

void CarLighting::OnStart() {
    for (LightObject* lamp : Object().GetAllInChildren<LightObject>()) {
        // Lamps marked Alarm are left out: the alarm has no lamps of its own and blinks those of
        // both turn signals.
        if (lamp->CarLightType != CarLightType::Alarm) LampsOf(lamp->CarLightType).push_back(lamp);
    }
    SetCar(Object().Get<CarController>());
    for (const auto& lamps : _lamps) {
        for (LightObject* lamp : lamps) lamp->TryInitSoftSwitch();
    }
}

void CarLighting::OnUpdate() {
    const CarController_Simplify* simple = _car && _car->IsSimplify() ? _car->CarControllerSimplify() : nullptr;
    const bool isBraking = _car && (simple != nullptr ? simple->IsBraking() : _car->CurrentBrake() > 0);
    // The exchange stores the new state and returns the old one, so lamps and listeners are called
    // once per change, not every frame. Without a car both states count as false, which puts the
    // lamps out if the car is taken away while braking.
    if (std::exchange(_inBrake, isBraking) != isBraking) SetActiveBrake(isBraking);
    // The simplified model doesn't shift: it would keep the gear the player left it in.
    const bool isReversing = _car && (simple != nullptr ? simple->IsReversing() : _car->CurrentGear() < 0);
    if (std::exchange(_inReverse, isReversing) != isReversing) SetActiveReverse(isReversing);
}

void CarLighting::SetActive(CarLightType type, bool value) {
    for (LightObject* lamp : LampsOf(type)) lamp->Switch(value, false);
    _onSetActiveLight(type, value);
    if (_additionalLighting) _additionalLighting->SetActive(type, value);
}

void CarLighting::SwitchMainLights() {
    // Without main lamps of its own the car keeps its state, and the additional lighting isn't
    // called either.
    if (LampsOf(CarLightType::Main).empty()) return;
    _mainLightsIsOn = !_mainLightsIsOn;
    SetActiveMainLights(_mainLightsIsOn);
}

void CarLighting::SetLights(CarLightType type, bool value) {
    switch (type) {
        case CarLightType::Main:
        case CarLightType::Brake:
        case CarLightType::Reverse:
            return SetActive(type, value);
        case CarLightType::TurnLeft:
            return TurnsEnable(value ? TurnsStates::Left : TurnsStates::Off);
        case CarLightType::TurnRight:
            return TurnsEnable(value ? TurnsStates::Right : TurnsStates::Off);
        case CarLightType::Alarm:
            return TurnsEnable(value ? TurnsStates::Alarm : TurnsStates::Off);
    }
}
void CarLighting::SwithOffAllLights() {
    SetActiveMainLights(false);
    SetActiveBrake(false);
    SetActiveReverse(false);
    TurnsEnable(TurnsStates::Off);
}

// ---- turn signals

void CarLighting::TurnsEnable(TurnsStates state) {
    // The old routine is stopped first so that it can't light the lamps again. They are then put
    // out while the list still holds them: the new routine clears it, and a lamp caught in its lit
    // phase would stay on.
    _blinking.Stop();
    SwitchTurns(false);
    if (state == _currentTurnsState) {
        _currentTurnsState = TurnsStates::Off;
        if (state != TurnsStates::Off) _onSetActiveLight(LightOf(state), false);
    } else {
        _currentTurnsState = state;
        if (IsActiveAndEnabled()) _blinking = StartRoutine(DoTurnsEnable(state));
    }
    if (_additionalLighting) _additionalLighting->TurnsEnable(state);
}

Routine CarLighting::DoTurnsEnable(TurnsStates state) {
    _activeTurns.clear();
    for (const CarLightType side : {CarLightType::TurnLeft, CarLightType::TurnRight}) {
        // Left takes only the left lamps, Right only the right ones, Alarm both, and Off none.
        if (state != TurnsStates::Alarm && (state == TurnsStates::Off || LightOf(state) != side)) continue;
        _activeTurns.insert(_activeTurns.end(), LampsOf(side).begin(), LampsOf(side).end());
    }
    // Listeners hear of a signal once as it starts, not at each flash.
    if (state != TurnsStates::Off) _onSetActiveLight(LightOf(state), true);
    // Runs until TurnsEnable stops it. With a half time of 0.5 s a lamp flashes once a second.
    for (;;) {
        SwitchTurns(true);
        co_await Seconds{TurnsSwitchHalfRepeatTime};
        SwitchTurns(false);
        co_await Seconds{TurnsSwitchHalfRepeatTime};
    }
}
void CarLighting::SwitchTurns(bool value) {
    for (LightObject* lamp : _activeTurns) lamp->Switch(value, false);
}

}  // namespace game
