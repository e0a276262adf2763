#include "game/activities/missions/stages/vehicleBowling/BowlingController.h"

#include <algorithm>

#include "game/common/GameObjectsUtility.h"

namespace game {

DESCRIBE(BowlingController, bowlingPins, endGameObjects, isCompleteEndGameObjects, throwPlayerFromVehicleBlock,
         lookAtPlayerCamera, changeTimescaleTrigger, cutscene)

void BowlingController::OnStart() {
    for (const Ref<BowlingPin>& pin : bowlingPins) {
        pin->OnKnockedAction().Add({this, &BowlingController::OnKnockedActionPin});
    }
    throwPlayerFromVehicleBlock->OnThrowPlayerAction().Add({this, &BowlingController::OnThrowPlayer});
}

bool BowlingController::CanResetCar() const {
    return std::ranges::none_of(bowlingPins, [](const Ref<BowlingPin>& pin) { return pin->IsFalling(); });
}

void BowlingController::OnThrowPlayer() {
    lookAtPlayerCamera->ShowCamera();
    changeTimescaleTrigger->RevertTimeScale();
    _onThrowPlayerAction();
}

void BowlingController::OnResetCar() {
    for (const Ref<BowlingPin>& pin : bowlingPins) pin->OnResetCar();
    changeTimescaleTrigger->RevertTimeScale();
    lookAtPlayerCamera->HideCamera();
}

void BowlingController::OnEndGame(bool stageIsComplete) {
    GameObjectsUtility::SetActiveAll(endGameObjects, true);
    GameObjectsUtility::SetActiveAll(isCompleteEndGameObjects, stageIsComplete);
    lookAtPlayerCamera->HideCamera();
}

}  // namespace game
