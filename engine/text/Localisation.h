#pragma once
#include <string>
#include <string_view>
#include <vector>

#include "engine/base/Event.h"
#include "engine/base/OrderedMap.h"
#include "engine/base/Type.h"

namespace engine {

/// The game's texts in one language: assets in content/terms/. An area of the game may have a separate file with just
/// the language's name and terms: they are combined.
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
    static void SetCurrent(const std::string& language);  // an unknown one shows English
    static Event<>& OnChanged();

    static void ShowTerms(bool isOn);  // shows the terms themselves, for finding the term of a text; off: back to
                                       // normal texts

    /// In English if the current language doesn't have it; the term itself if English doesn't either.
    static std::string Translate(std::string_view term);
    static std::string Translate(std::string_view term, const std::string& language);
    /// Replaces "{[Param1]}" and the like with values, which may be terms themselves.
    static std::string Fill(std::string text, std::string_view name, std::string_view value);
};

}  // namespace engine
