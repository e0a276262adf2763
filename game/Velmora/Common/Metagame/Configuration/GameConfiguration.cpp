#include "game/Velmora/Common/Metagame/Configuration/GameConfiguration.h"

#include "game/Velmora/Common/Metagame/Configuration/Data/GameConfig.h"

namespace game {

ContentPackId GameConfiguration::GetInitialContentPack() const { return Config().StartGameContentPackId; }

}  // namespace game
