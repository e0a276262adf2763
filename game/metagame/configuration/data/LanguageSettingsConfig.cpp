/*
 * Describes the language settings by their one member, the ordered list.
 */
#include "game/metagame/configuration/data/LanguageSettingsConfig.h"

namespace game {

DESCRIBE(LanguageSettingsConfig, Languages)

}  // namespace game
