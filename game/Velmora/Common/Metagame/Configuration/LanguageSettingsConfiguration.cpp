/*
 * Serves the language list straight from the language settings of the game config, in its
 * configured order.
 */
#include "game/Velmora/Common/Metagame/Configuration/LanguageSettingsConfiguration.h"

#include "game/Infrastructure/Installers/Binding.h"
#include "game/Velmora/Common/Metagame/Configuration/Data/GameConfig.h"
#include "game/Velmora/Common/Metagame/Configuration/Data/LanguageSettingsConfig.h"

namespace game {

BINDING(LanguageSettingsConfiguration) { builder.BindInterfacesTo<LanguageSettingsConfiguration>(); }

// The reference is bound to the loaded config; LanguageSettings must be set there.
const std::vector<SystemLanguage>& LanguageSettingsConfiguration::Languages() const {
    return Config().LanguageSettings->Languages;
}

}  // namespace game
