#include "game/Velmora/Common/Metagame/Configuration/ChestConfiguration.h"

#include "game/Velmora/Common/Metagame/Configuration/Data/ContentPackConfig.h"
#include "game/Velmora/Common/Metagame/Configuration/Data/GameConfig.h"

namespace game {

ContentPackId ChestConfiguration::GetContentPack(ChestId chestId) const {
    return Config().GetChestConfig(chestId).ContentPackId;
}

}  // namespace game
