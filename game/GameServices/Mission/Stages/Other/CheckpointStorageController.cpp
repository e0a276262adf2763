#include "game/GameServices/Mission/Stages/Other/CheckpointStorageController.h"

#include <utility>

#include "game/Units/CoreUnit/IUnit.h"
#include "game/Units/CoreUnit/UnitUtils.h"

namespace game {

CheckpointStorageController::CheckpointStorageController(IUnit* unit) : _unit(unit) {}

void CheckpointStorageController::SetCheckPoint(MissionPointConfig missionPointConfig) {
    _currentCheckpoint = std::move(missionPointConfig);
}

void CheckpointStorageController::RespawnUnit() { UnitUtils::RespawnOnCheckpoint(_unit.Get(), _currentCheckpoint); }

}  // namespace game
