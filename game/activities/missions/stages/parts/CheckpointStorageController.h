#pragma once
#include "engine/base/Ref.h"
#include "game/common/MissionPoints.h"

namespace game {
using namespace engine;

class IUnit;

/// Where a unit continues after falling or dying.
class CheckpointStorageController {
public:
    explicit CheckpointStorageController(IUnit* unit);
    void SetCheckPoint(MissionPointConfig missionPointConfig);
    void RespawnUnit();  // at the checkpoint, alive

private:
    Ref<IUnit> _unit;
    MissionPointConfig _currentCheckpoint;
};

}  // namespace game
