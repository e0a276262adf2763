/*
 * Binds the class and answers from the field StartGameContentPackId, read anew from the config on
 * a call.
 */
#include "game/metagame/configuration/GameConfiguration.h"

#include "game/common/Binding.h"
#include "game/metagame/configuration/data/GameConfig.h"

namespace game {

BINDING(GameConfiguration) { builder.BindInterfacesTo<GameConfiguration>(); }

ContentPackId GameConfiguration::GetInitialContentPack() const { return Config().StartGameContentPackId; }

}  // namespace game
