#pragma once
#include <cmath>
#include <concepts>
#include <cstdint>
#include <string_view>

namespace engine {
class Text;
}

namespace game {
using namespace engine;

/// Shows numbers without making a text object each time. Throws if there are more than 64 letters.
struct NumberText {
    template <std::integral T>
    static void SetText(Text& text, T value, std::string_view prefix = {}, std::string_view suffix = {}) {
        auto magnitude = static_cast<std::uint64_t>(value);
        bool isNegative = value < 0;
        Write(text, isNegative, isNegative ? 0 - magnitude : magnitude, 0, 0, prefix, suffix);
    }
    /// Further decimals are cut off; trailing zeros are left out.
    template <std::floating_point T>
    static void SetText(Text& text, T value, int decimals, std::string_view prefix = {}, std::string_view suffix = {}) {
        T magnitude = std::abs(value), scale = std::pow(T{10}, static_cast<T>(decimals));
        CheckSize(static_cast<double>(magnitude * scale));
        auto all = static_cast<std::uint64_t>(magnitude * scale), whole = static_cast<std::uint64_t>(scale);
        Write(text, value < 0 && all > 0, all / whole, all % whole, decimals, prefix, suffix);
    }

private:
    static void CheckSize(double digits);
    static void Write(Text& text, bool isNegative, std::uint64_t whole, std::uint64_t fraction, int decimals,
                      std::string_view prefix, std::string_view suffix);
};

}  // namespace game
