#include "game/Settings/FreePlayStatusConfig.h"

namespace game {

DESCRIBE(FreePlayStatusConfig, notFreePlayUnitAttributes, freePlayScenes, notFreePlayCampaignMissionTypes,
         notFreePlayViews)

}  // namespace game
