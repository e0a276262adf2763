#pragma once
#include <concepts>
#include <cstdint>
#include <initializer_list>
#include <string>
#include <string_view>
#include <type_traits>

namespace engine {

/// One value for Format, of any type; valid only during the call.
class FormatValue {
public:
    template <std::integral T>
        requires(!std::is_same_v<T, char>)
    FormatValue(T value) : _kind(Kind::Integer), _integer(static_cast<std::int64_t>(value)) {}
    FormatValue(bool value) : FormatValue(value ? "True" : "False") {}
    FormatValue(float value) : _kind(Kind::Float), _real(value) {}
    FormatValue(double value) : _kind(Kind::Double), _real(value) {}
    FormatValue(const char* text) : _text(text == nullptr ? "" : text) {}
    FormatValue(std::string_view text) : _text(text) {}
    FormatValue(const std::string& text) : _text(text) {}

    std::string ToText(std::string_view style = {}) const;

private:
    enum class Kind : std::uint8_t { Text, Integer, Float, Double };
    Kind _kind = Kind::Text;
    std::int64_t _integer = 0;
    double _real = 0;
    std::string_view _text{};
};

std::string FormatAll(std::string_view pattern, std::initializer_list<FormatValue> values);

/// Fills an authored pattern: Format("{0:D2}:{1:D2}", minutes, seconds). "{0,4}" pads on the left, "{0,-4}" on the
/// right, "{{" is one brace. Styles: D2 (digits), F1 (decimals), N0 (with thousands separators), 00, 0.0, #.##, #,##0.
/// Halves are rounded up: 0.25 with one decimal is 0.3.
template <class... Values> std::string Format(std::string_view pattern, const Values&... values) {
    return FormatAll(pattern, {FormatValue(values)...});
}
/// A number as the game shows and logs it: 3, 2.5, 0.3333333.
inline std::string ToText(FormatValue number) { return number.ToText(); }

}  // namespace engine
