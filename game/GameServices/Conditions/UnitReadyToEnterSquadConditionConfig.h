#pragma once
#include "engine/base/Type.h"
#include "game/GameServices/Conditions/IUnitConditionResolver.h"

namespace game {

struct UnitReadyToEnterSquadConditionConfig : IUnitConditionResolverConfig {
    DESCRIBED(UnitReadyToEnterSquadConditionConfig)
};

}  // namespace game
