/*
 * Reads the language list from the configuration on each call and hands it out by reference, so
 * nothing is copied or kept here.
 */
#include "game/metagame/configuration/LanguageSettingsConfiguration.h"

#include "game/common/Binding.h"
#include "game/metagame/configuration/data/GameConfig.h"
#include "game/metagame/configuration/data/LanguageSettingsConfig.h"

namespace game {

BINDING(LanguageSettingsConfiguration) { builder.BindInterfacesTo<LanguageSettingsConfiguration>(); }

const std::vector<SystemLanguage>& LanguageSettingsConfiguration::Languages() const {
    return Config().LanguageSettings->Languages;
}

}  // namespace game
