#include "game/common/settings/LanguageService.h"

#include <array>
#include <string_view>
#include <utility>

#include "engine/program/Application.h"
#include "engine/storage/Preferences.h"
#include "engine/text/Localisation.h"
#include "game/common/Binding.h"

namespace game {

BINDING(LanguageService) { builder.BindInterfacesTo<LanguageService>(); }

namespace {

constexpr const char* Key = "SavedLanguage";
constexpr std::array<std::pair<std::string_view, SystemLanguage>, 6> s_languages{{{"en", SystemLanguage::English},
                                                                                  {"fr", SystemLanguage::French},
                                                                                  {"id", SystemLanguage::Indonesian},
                                                                                  {"pt", SystemLanguage::Portuguese},
                                                                                  {"ru", SystemLanguage::Russian},
                                                                                  {"es", SystemLanguage::Spanish}}};

}  // namespace

int LanguageService::SavedLanguage() { return Preferences::GetInt(Key, FollowsDevice); }

SystemLanguage LanguageService::Language() {
    if (const int saved = SavedLanguage(); saved != FollowsDevice) return static_cast<SystemLanguage>(saved);
    const std::string device = Application::Language();
    for (const auto& [code, language] : s_languages) {
        if (code == device) return language;
    }
    return SystemLanguage::English;
}

void LanguageService::SetLanguage(SystemLanguage lang) {
    Preferences::SetInt(Key, static_cast<int>(lang));
    Localisation::SetCurrent(NameOf(lang));
}

}  // namespace game
