#pragma once
#include <string>
#include <string_view>
#include <vector>

#include "engine/base/Event.h"
#include "engine/base/OrderedMap.h"
#include "engine/base/Type.h"

namespace engine {

/// The game's texts in one language: assets in content/terms/. An area may have its own, under the language's name and
/// without the rest: they count as one.
struct Language {
    std::string Name;  // in English: "French"
    std::string OwnName;
    std::string Code;  // "fr"
    bool IsRightToLeft = false;
    OrderedMap<std::string, std::string> Terms;  // "Mission/Passed": "Mission passed"
    DESCRIBED(Language)
};

struct Localisation {
    static std::vector<std::string> Languages();          // by their English names
    static const std::string& Current();                  // "English" at first
    static void SetCurrent(const std::string& language);  // an unknown one speaks English
    static Event<>& OnChanged();

    static void ShowTerms(bool isOn);  // for whoever looks for a text's term; texts are shown as before when it is off

    /// In English when the current language lacks it; the term itself when that does too.
    static std::string Translate(std::string_view term);
    static std::string Translate(std::string_view term, const std::string& language);
    /// Puts values in the place of "{[Param1]}" and the like; each may be a term itself.
    static std::string Fill(std::string text, std::string_view name, std::string_view value);
};

}  // namespace engine
