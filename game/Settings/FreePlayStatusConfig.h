#pragma once
#include <string>
#include <vector>

#include "engine/base/Type.h"
#include "game/Units/CoreUnit/Attributes/UnitAttribute.h"
#include "game/Velmora/Common/Metagame/Core/Ids.h"
#include "game/Velmora/Common/Metagame/Core/MissionType.h"

namespace game {
using namespace engine;

/// When the player counts as being in free play.
struct FreePlayStatusConfig {
    std::vector<UnitAttribute> notFreePlayUnitAttributes;
    std::vector<SceneId> freePlayScenes;
    std::vector<MissionType> notFreePlayCampaignMissionTypes;
    std::vector<std::string> notFreePlayViews;

    DESCRIBED(FreePlayStatusConfig)
};

}  // namespace game
