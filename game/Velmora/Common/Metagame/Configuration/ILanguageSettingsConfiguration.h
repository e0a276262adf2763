/*
 * Abstracts access to the configured list of languages, returned by reference without copying.
 */
#pragma once
#include <vector>

#include "game/Services/ILanguageService.h"

namespace game {

class ILanguageSettingsConfiguration {
public:
    virtual ~ILanguageSettingsConfiguration() = default;
    virtual const std::vector<SystemLanguage>& Languages() const = 0;
};

}  // namespace game
