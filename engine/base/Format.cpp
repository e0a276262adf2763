#include "engine/base/Format.h"

#include <algorithm>
#include <cmath>
#include <cstdio>
#include <cstdlib>

#include "engine/base/Errors.h"

namespace engine {
namespace {

/// A number as its decimal digits: 0.Digits × 10^Point.
struct Decimal {
    std::string Digits;
    int Point = 0;
    bool IsNegative = false;

    Decimal(double value, int precision) : IsNegative(std::signbit(value)) {
        char text[40];
        std::snprintf(text, sizeof(text), "%.*e", precision - 1, std::abs(value));
        std::string_view all = text;
        auto mantissa = all.substr(0, all.find('e'));
        for (char c : mantissa) {
            if (c != '.') Digits += c;
        }
        Point = std::atoi(text + mantissa.size() + 1) + 1;
    }
    explicit Decimal(std::int64_t value) : Digits(std::to_string(value)), IsNegative(value < 0) {
        if (IsNegative) Digits.erase(0, 1);
        Point = static_cast<int>(Digits.size());
    }

    void RoundTo(int decimals) {
        int kept = Point + decimals;
        if (kept >= static_cast<int>(Digits.size())) return;
        bool isUp = kept >= 0 && Digits[static_cast<std::size_t>(kept)] >= '5';
        Digits.resize(static_cast<std::size_t>(std::max(kept, 0)));
        if (!isUp) return;
        auto digit = Digits.rbegin();
        for (; digit != Digits.rend() && *digit == '9'; ++digit) *digit = '0';
        if (digit != Digits.rend()) {
            ++*digit;
        } else {
            Digits.insert(Digits.begin(), '1');
            ++Point;
        }
    }
    /// The digit at a place before (1, 2, …) or after (0, -1, …) the point.
    char At(int place) const {
        int index = Point - place;
        return index >= 0 && index < static_cast<int>(Digits.size()) ? Digits[static_cast<std::size_t>(index)] : '0';
    }
    bool IsZero() const { return Digits.find_first_not_of('0') == std::string::npos; }
};

struct Style {
    int Digits = 0;        // at least, before the point
    int Decimals = 0;      // always shown
    int MoreDecimals = 0;  // shown unless they are zeros at the end
    bool HasGroups = false;
};

std::string Show(Decimal number, const Style& style) {
    number.RoundTo(style.Decimals + style.MoreDecimals);
    std::string text;
    int digits = std::max(number.IsZero() ? 0 : number.Point, style.Digits);
    for (int place = digits; place > 0; --place) {
        text += number.At(place);
        if (style.HasGroups && place > 1 && place % 3 == 1) text += ',';
    }
    std::string decimals;
    for (int i = 0; i < style.Decimals + style.MoreDecimals; ++i) decimals += number.At(-i);
    while (static_cast<int>(decimals.size()) > style.Decimals && decimals.back() == '0') decimals.pop_back();
    if (!decimals.empty()) text += "." + decimals;
    return number.IsNegative && !number.IsZero() ? "-" + text : text;
}

/// "D2", "F1", "N0".
bool ReadStandard(std::string_view text, char& letter, int& count) {
    letter = text.empty() ? '\0' : static_cast<char>(text[0] & ~0x20);
    if (letter != 'D' && letter != 'F' && letter != 'N') return false;
    if (text.size() > 3 || text.find_first_not_of("0123456789", 1) != std::string_view::npos) return false;
    count = text.size() > 1 ? std::atoi(std::string(text.substr(1)).c_str()) : letter == 'D' ? 1 : 2;
    return true;
}

/// "00", "0.0", "#,##0.##", with other characters before and after.
std::string ShowCustom(const Decimal& number, std::string_view text) {
    auto begin = text.find_first_of("0#.");
    if (begin == std::string_view::npos) return std::string(text);
    auto end = text.find_last_of("0#.") + 1;
    Style style;
    bool isBehindPoint = false;
    for (char c : text.substr(begin, end - begin)) {
        if (c == '.') {
            isBehindPoint = true;
        } else if (c == ',') {
            style.HasGroups = true;
        } else if (isBehindPoint) {
            ++(c == '0' ? style.Decimals : style.MoreDecimals);
        } else if (c == '0' || style.Digits > 0) {
            ++style.Digits;
        }
    }
    return std::string(text.substr(0, begin)) + Show(number, style) + std::string(text.substr(end));
}

[[noreturn]] void ThrowWrong(std::string_view pattern) {
    throw ArgumentError("Input string was not in a correct format: " + std::string(pattern));
}

}  // namespace

std::string FormatValue::ToText(std::string_view style) const {
    if (_kind == Kind::Text) return std::string(_text);
    bool isInteger = _kind == Kind::Integer;
    if (!isInteger && !std::isfinite(_real)) return std::isnan(_real) ? "NaN" : _real < 0 ? "-Infinity" : "Infinity";
    int precision = _kind == Kind::Float ? 7 : 15;
    if (style.empty()) {
        if (isInteger) return std::to_string(_integer);
        char text[40];
        std::snprintf(text, sizeof(text), "%.*G", precision, _real == 0 ? 0.0 : _real);
        return text;
    }
    Decimal number = isInteger ? Decimal(_integer) : Decimal(_real, precision);
    char letter = 0;
    int count = 0;
    if (!ReadStandard(style, letter, count)) return ShowCustom(number, style);
    if (letter == 'D') return Show(number, {std::max(count, 1), 0, 0, false});
    return Show(number, {1, count, 0, letter == 'N'});
}

std::string FormatAll(std::string_view pattern, std::initializer_list<FormatValue> values) {
    std::string text;
    for (std::size_t i = 0; i < pattern.size(); ++i) {
        char c = pattern[i];
        if (c != '{' && c != '}') {
            text += c;
            continue;
        }
        if (i + 1 < pattern.size() && pattern[i + 1] == c) {
            text += c;
            ++i;
            continue;
        }
        std::size_t end = pattern.find('}', i);
        if (c == '}' || end == std::string_view::npos) ThrowWrong(pattern);
        std::string place(pattern.substr(i + 1, end - i - 1));
        i = end;
        std::string style;
        if (auto colon = place.find(':'); colon != std::string::npos) {
            style = place.substr(colon + 1);
            place.resize(colon);
        }
        char* rest = nullptr;
        unsigned long index = std::strtoul(place.c_str(), &rest, 10);
        if (place.empty() || place[0] < '0' || place[0] > '9') ThrowWrong(pattern);
        if (index >= values.size()) {
            throw ArgumentError(
                "Index (zero based) must be greater than or equal to zero and less than the size of "
                "the argument list: " +
                std::string(pattern));
        }
        long width = 0;
        if (*rest == ',') width = std::strtol(rest + 1, &rest, 10);
        if (*rest != 0 || std::abs(width) > 1000) ThrowWrong(pattern);
        std::string value = values.begin()[index].ToText(style);
        std::size_t length = 0;  // in characters, not bytes
        for (char byte : value) length += (byte & 0xC0) != 0x80 ? 1 : 0;
        std::size_t wanted = static_cast<std::size_t>(std::abs(width));
        std::string padding(wanted > length ? wanted - length : 0, ' ');
        text += width >= 0 ? padding + value : value + padding;
    }
    return text;
}

}  // namespace engine
