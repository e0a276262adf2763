#pragma once
#include "engine/base/Type.h"
#include "game/GameServices/Mission/Configurations/UnitBlueprintConfig.h"
#include "game/GameServices/Mission/MissionPointId.h"

namespace game {
using namespace engine;

struct EnemyWithMissionPoint {
    MissionPointId MissionPoint;  // where it appears
    UnitBlueprintConfig Npc;

    DESCRIBED(EnemyWithMissionPoint)
};

}  // namespace game
