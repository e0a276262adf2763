#pragma once
#include "engine/base/Type.h"
#include "game/common/MissionPointId.h"
#include "game/units/factory/UnitBlueprintConfig.h"

namespace game {
using namespace engine;

struct EnemyWithMissionPoint {
    MissionPointId MissionPoint;  // where it appears
    UnitBlueprintConfig Npc;

    DESCRIBED(EnemyWithMissionPoint)
};

}  // namespace game
