#pragma once
#include <vector>

#include "engine/base/Type.h"
#include "game/common/settings/ILanguageService.h"

namespace game {
using namespace engine;

/// The languages in the settings, in this order.
struct LanguageSettingsConfig {
    std::vector<SystemLanguage> Languages;

    DESCRIBED(LanguageSettingsConfig)
};

}  // namespace game
