#pragma once
#include <string>
#include <vector>

#include "engine/base/Type.h"
#include "game/common/Ids.h"
#include "game/metagame/core/MissionType.h"
#include "game/units/attributes/UnitAttribute.h"

namespace game {
using namespace engine;

/// The conditions for free play.
struct FreePlayStatusConfig {
    std::vector<UnitAttribute> notFreePlayUnitAttributes;
    std::vector<SceneId> freePlayScenes;
    std::vector<MissionType> notFreePlayCampaignMissionTypes;
    std::vector<std::string> notFreePlayViews;

    DESCRIBED(FreePlayStatusConfig)
};

}  // namespace game
