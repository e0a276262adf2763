#pragma once
#include "engine/base/Type.h"
#include "game/units/conditions/IUnitConditionResolver.h"

namespace game {

struct UnitReadyToEnterSquadConditionConfig : IUnitConditionResolverConfig {
    DESCRIBED(UnitReadyToEnterSquadConditionConfig)
};

}  // namespace game
