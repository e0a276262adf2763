#include "game/activities/freeplay/FreePlayStatusConfig.h"

namespace game {

DESCRIBE(FreePlayStatusConfig, notFreePlayUnitAttributes, freePlayScenes, notFreePlayCampaignMissionTypes,
         notFreePlayViews)

}  // namespace game
