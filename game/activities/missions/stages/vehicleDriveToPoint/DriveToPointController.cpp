#include "game/activities/missions/stages/vehicleDriveToPoint/DriveToPointController.h"

#include "game/common/GameObjectsUtility.h"

namespace game {

DESCRIBE(DriveToPointController, endGameObjects, isCompleteEndGameObjects, finishTrigger, checkpointTriggers, cutscene)

void DriveToPointController::OnStart() {
    if (finishTrigger) finishTrigger->OnVehicleEnter().Add({this, &DriveToPointController::OnFinish});
    for (const Ref<VehicleTrigger>& checkpoint : checkpointTriggers) {
        const auto onEnter = [this](IVehicle* vehicle, Vector3 position, Quaternion rotation) {
            _onCheckPointAction(vehicle, position, rotation);
        };
        checkpoint->OnVehicleEnter().Add({this, onEnter});
    }
}

void DriveToPointController::OnEndGame(bool stageIsComplete) {
    GameObjectsUtility::SetActiveAll(endGameObjects, true);
    GameObjectsUtility::SetActiveAll(isCompleteEndGameObjects, stageIsComplete);
}

}  // namespace game
