#pragma once
#include <array>
#include <string>
#include <type_traits>

#include "engine/ui/LocalizedLabel.h"

namespace game {
using namespace engine;

struct LocalizeExtensions {
    static constexpr std::array Params{"Param1", "Param2", "Param3", "Param4"};

    /// Sets the term with its numbered places filled. The text is built only once, with all values.
    template <class... Values>
    static void SetTermWithParams(LocalizedLabel& label, std::string term, const Values&... values) {
        static_assert(sizeof...(Values) <= Params.size(), "The places have only so many names");
        std::size_t place = 0;
        ((label.Parameters[Params[place++]] = TextOf(values)), ...);
        label.SetTerm(std::move(term));
    }

private:
    template <class Value> static std::string TextOf(const Value& value) {
        if constexpr (std::is_arithmetic_v<Value>) {
            return std::to_string(value);
        } else {
            return value;
        }
    }
};

}  // namespace game
