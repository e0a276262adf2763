/*
 * Writes event data as compact JSON in plain ASCII. Object and Array walk the containers and hand
 * each value to Value, which picks an overload by the stored type; nested data leads back into
 * Object and Array. All of them append to the one string Out, so the order of calls is the order
 * of the text.
 */
#include "game/services/statistics/EventJson.h"

#include <charconv>
#include <cmath>
#include <concepts>

#include "engine/base/Format.h"

namespace game {
namespace {

/// The next character of a UTF-8 text; invalid bytes count as themselves.
std::uint32_t NextLetter(std::string_view text, std::size_t& at) {
    const auto first = static_cast<unsigned char>(text[at++]);
    // The lead byte tells how many bytes follow. One of 0x80 to 0xBF can't lead and is returned
    // alone, as is a lead byte whose sequence would run past the end.
    const int more = first >= 0xF0 ? 3 : first >= 0xE0 ? 2 : first >= 0xC0 ? 1 : 0;
    if (more == 0 || at + static_cast<std::size_t>(more) > text.size()) return first;
    // Keeps the lead byte's payload bits, then adds six from each following byte: C3 A9 gives 3,
    // then 3 << 6 | 0x29 = 0xE9.
    std::uint32_t letter = first & (0x3Fu >> more);
    for (int i = 0; i < more; ++i) letter = letter << 6 | (static_cast<unsigned char>(text[at++]) & 0x3F);
    return letter;
}

struct Writer {
    std::string Out;

    void Text(std::string_view text) {
        Out += '"';
        for (std::size_t i = 0; i < text.size();) {
            const std::uint32_t letter = NextLetter(text, i);
            // The two strings run in parallel: the character at a position in Named is escaped
            // with the letter at that position in Names. The check for 128 comes first because the
            // cast to char would turn 0x122 into a quote.
            static constexpr std::string_view Named = "\"\\\b\f\n\r\t", Names = "\"\\bfnrt";
            if (const std::size_t named = letter < 128 ? Named.find(static_cast<char>(letter)) : std::string_view::npos;
                named != std::string_view::npos) {
                Out += '\\';
                Out += Names[named];
            } else if (letter >= 32 && letter <= 126) {
                Out += static_cast<char>(letter);
            } else if (letter > 0xFFFF) {
                // JSON escapes hold 16 bits, so larger letters become a surrogate pair: 0x1F600
                // less 0x10000 is 0xF600, which gives d83d and de00.
                Unit(0xD800 + ((letter - 0x10000) >> 10));
                Unit(0xDC00 + ((letter - 0x10000) & 0x3FF));
            } else {
                Unit(letter);
            }
        }
        Out += '"';
    }
    void Unit(std::uint32_t unit) {
        static constexpr char Digits[] = "0123456789abcdef";
        Out += "\\u";
        // Four digits from the highest down, zeros included: 0xE9 gives 00e9.
        for (int shift = 12; shift >= 0; shift -= 4) Out += Digits[unit >> shift & 15];
    }
    void Object(const EventData& data) {
        Out += '{';
        bool isFirst = true;
        for (const auto& [key, value] : data.Items()) {
            // exchange returns the old flag and clears it, so a comma precedes each item but the
            // first.
            if (!std::exchange(isFirst, false)) Out += ',';
            Text(key);
            Out += ':';
            Value(value);
        }
        Out += '}';
    }
    template <class List, class Write> void Array(const List& list, Write write) {
        Out += '[';
        bool isFirst = true;
        for (const auto& item : list) {
            if (!std::exchange(isFirst, false)) Out += ',';
            write(item);
        }
        Out += ']';
    }

    void Value(const EventValue& value) { std::visit(*this, value.Value); }
    void operator()(std::monostate) { Out += "null"; }
    void operator()(bool value) { Out += value ? "true" : "false"; }
    void operator()(int value) { Out += std::to_string(value); }
    void operator()(std::int64_t value) { Out += std::to_string(value); }
    // A template, so that a float is not widened: to_chars writes the shortest text that reads
    // back as the same T, and 0.1f stays 0.1.
    template <std::floating_point T> void operator()(T value) {
        if (!std::isfinite(value)) value = 0;  // JSON has no such numbers
        char text[32];
        Out.append(text, std::to_chars(text, text + sizeof(text), value).ptr);
    }
    void operator()(const std::string& value) { Text(value); }
    void operator()(const std::vector<std::string>& value) {
        Array(value, [this](const std::string& text) { Text(text); });
    }
    // The pointer is dereferenced at once and must not be null; the same holds for lists below.
    void operator()(const std::shared_ptr<EventData>& value) { Object(*value); }
    void operator()(const std::shared_ptr<EventList>& value) {
        Array(*value, [this](const EventValue& item) { Value(item); });
    }
};

}  // namespace

std::string ToJson(const EventData& data) {
    Writer writer;
    writer.Object(data);
    return writer.Out;
}

}  // namespace game
