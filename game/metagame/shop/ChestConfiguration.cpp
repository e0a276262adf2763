/*
 * Finds which content pack a chest holds by looking the chest up in the game configuration on each
 * call.
 */
#include "game/metagame/shop/ChestConfiguration.h"

#include "game/common/Binding.h"
#include "game/metagame/configuration/data/GameConfig.h"
#include "game/metagame/shop/ContentPackConfig.h"

namespace game {

BINDING(ChestConfiguration) { builder.BindInterfacesTo<ChestConfiguration>(); }

ContentPackId ChestConfiguration::GetContentPack(ChestId chestId) const {
    return Config().GetChestConfig(chestId).ContentPackId;
}

}  // namespace game
