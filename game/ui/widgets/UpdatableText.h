#pragma once
#include <string>
#include <vector>

#include "engine/base/Format.h"
#include "engine/base/Ref.h"
#include "engine/base/Type.h"

namespace engine {
class Text;
}

namespace game {
using namespace engine;

/// A text with an authored pattern, or a term shown in the player's language whatever the values are.
struct UpdatableText {
    Ref<Text> text;
    std::string pattern = {};  // such as "{0}/{1}"; empty: only the first value
    std::string frase = {};    // a term

    template <class... Values> void Update(const Values&... values) {
        Show(pattern.empty() ? FirstOf(values...) : Format(pattern, values...));
    }

private:
    static std::string FirstOf() { return {}; }
    template <class First, class... Rest> static std::string FirstOf(const First& first, const Rest&...) {
        return ToText(first);
    }
    void Show(const std::string& filled);

    DESCRIBED(UpdatableText)
};

}  // namespace game
