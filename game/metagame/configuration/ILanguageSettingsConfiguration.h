/*
 * Lets callers read the configured languages, as a reference to a list they can't change.
 */
#pragma once
#include <vector>

#include "game/common/settings/ILanguageService.h"

namespace game {

class ILanguageSettingsConfiguration {
public:
    virtual ~ILanguageSettingsConfiguration() = default;
    virtual const std::vector<SystemLanguage>& Languages() const = 0;
};

}  // namespace game
