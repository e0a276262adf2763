#include "game/Velmora/Common/Metagame/Configuration/ChestConfiguration.h"

#include "game/Infrastructure/Installers/Binding.h"
#include "game/Velmora/Common/Metagame/Configuration/Data/ContentPackConfig.h"
#include "game/Velmora/Common/Metagame/Configuration/Data/GameConfig.h"

namespace game {

BINDING(ChestConfiguration) { builder.BindInterfacesTo<ChestConfiguration>(); }

ContentPackId ChestConfiguration::GetContentPack(ChestId chestId) const {
    return Config().GetChestConfig(chestId).ContentPackId;
}

}  // namespace game
