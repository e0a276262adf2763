/*
 * Answers ILanguageSettingsConfiguration from the game configuration. Access to the provider goes
 * through the private ConfigurationReader base, so the class adds no state of its own.
 */
#pragma once
#include "engine/container/Implements.h"
#include "game/metagame/configuration/ConfigurationReader.h"
#include "game/metagame/configuration/ILanguageSettingsConfiguration.h"

namespace game {

class LanguageSettingsConfiguration final : public Implements<ILanguageSettingsConfiguration>, ConfigurationReader {
public:
    explicit LanguageSettingsConfiguration(IGameConfigProvider* gameConfigProvider)
        : ConfigurationReader(gameConfigProvider) {}

    const std::vector<SystemLanguage>& Languages() const override;
};

}  // namespace game
