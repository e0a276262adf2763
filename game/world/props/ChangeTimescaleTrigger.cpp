/*
 * Requests a changed time scale when the player's current car enters the trigger, and takes the
 * request back when the car leaves or the component is disabled. _isSlowed pairs each request with
 * one reset at most, whichever of these comes first.
 */
#include "game/world/props/ChangeTimescaleTrigger.h"

#include <utility>

#include "engine/physics/Collider.h"
#include "engine/physics/RigidBody.h"
#include "game/common/time/ITimeScaleService.h"
#include "game/units/IUnit.h"
#include "game/units/player/IPlayerProvider.h"
#include "game/units/state/IUnitState.h"
#include "game/vehicles/IVehicle.h"

namespace game {

DESCRIBE(ChangeTimescaleTrigger, timeScale, changeTimeScaleDuration)

bool ChangeTimescaleTrigger::IsPlayersCar(const Collider& collider) const {
    const IUnit* player = _playerProvider->Player();
    // The order matters: the current vehicle is read only once InVehicle holds, and a collider
    // without a body is ruled out before the bodies are compared.
    return player != nullptr && player->State()->InVehicle() && collider.Body() != nullptr &&
           collider.Body() == player->State()->CurrentVehicle()->Rigidbody();
}

void ChangeTimescaleTrigger::OnTriggerEntered(Collider& /*own*/, Collider& other) {
    if (_isSlowed || !IsPlayersCar(other)) return;
    _isSlowed = true;
    _timeScaleService->SetTimeScale(changeTimeScaleDuration, timeScale, nullptr);
}

void ChangeTimescaleTrigger::OnTriggerLeft(Collider& /*own*/, Collider& other) {
    if (IsPlayersCar(other)) RevertTimeScale();
}

void ChangeTimescaleTrigger::RevertTimeScale() {
    // Requests are stacked: one reset too many would undo another one.
    if (std::exchange(_isSlowed, false)) _timeScaleService->ResetTimeScale(changeTimeScaleDuration, nullptr);
}

}  // namespace game
