#include "game/activities/missions/stages/parts/CheckpointStorageController.h"

#include <utility>

#include "game/units/IUnit.h"
#include "game/units/UnitUtils.h"

namespace game {

CheckpointStorageController::CheckpointStorageController(IUnit* unit) : _unit(unit) {}

void CheckpointStorageController::SetCheckPoint(MissionPointConfig missionPointConfig) {
    _currentCheckpoint = std::move(missionPointConfig);
}

void CheckpointStorageController::RespawnUnit() { UnitUtils::RespawnOnCheckpoint(_unit.Get(), _currentCheckpoint); }

}  // namespace game
