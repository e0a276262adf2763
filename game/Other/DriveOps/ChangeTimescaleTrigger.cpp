#include "game/Other/DriveOps/ChangeTimescaleTrigger.h"

#include <utility>

#include "engine/physics/Collider.h"
#include "engine/physics/RigidBody.h"
#include "game/GameServices/TimeServices/ITimeScaleService.h"
#include "game/Units/CoreUnit/IUnit.h"
#include "game/Units/CoreUnit/State/IUnitState.h"
#include "game/Units/Player/IPlayerProvider.h"
#include "game/Vehicles/IVehicle.h"

namespace game {

DESCRIBE(ChangeTimescaleTrigger, timeScale, changeTimeScaleDuration)

bool ChangeTimescaleTrigger::IsPlayersCar(const Collider& collider) const {
    const IUnit* player = _playerProvider->Player();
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
    // Requests are stacked: one reset too many would undo somebody else's.
    if (std::exchange(_isSlowed, false)) _timeScaleService->ResetTimeScale(changeTimeScaleDuration, nullptr);
}

}  // namespace game
