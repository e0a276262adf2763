#include "game/Velmora/Common/Metagame/Configuration/Data/LanguageSettingsConfig.h"

namespace game {

DESCRIBE(LanguageSettingsConfig, Languages)

}  // namespace game
