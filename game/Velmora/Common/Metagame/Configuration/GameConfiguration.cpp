/*
 * Supplies the content pack a game starts with, read from the config's StartGameContentPackId
 * field on each call.
 */
#include "game/Velmora/Common/Metagame/Configuration/GameConfiguration.h"

#include "game/Infrastructure/Installers/Binding.h"
#include "game/Velmora/Common/Metagame/Configuration/Data/GameConfig.h"

namespace game {

BINDING(GameConfiguration) { builder.BindInterfacesTo<GameConfiguration>(); }

ContentPackId GameConfiguration::GetInitialContentPack() const { return Config().StartGameContentPackId; }

}  // namespace game
