/*
 * Turns bytes into text and back through groups of 24 bits, three bytes to four characters, with
 * the table for decoding built from the encoding alphabet at compile time.
 */
#include "engine/base/Base64.h"

#include <algorithm>
#include <array>
#include <cstdint>

namespace engine {
namespace {

constexpr std::string_view Alphabet = "ABCDEFGHIJKLMNOPQRSTUVWXYZabcdefghijklmnopqrstuvwxyz0123456789+/";

constexpr std::array<std::int8_t, 256> Values = [] {
    std::array<std::int8_t, 256> values{};
    // -1 marks characters outside the alphabet, '=' among them, so Decode rejects padding anywhere
    // but at the end.
    values.fill(-1);
    for (std::size_t i = 0; i < Alphabet.size(); ++i) {
        values[static_cast<unsigned char>(Alphabet[i])] = static_cast<std::int8_t>(i);
    }
    return values;
}();

}  // namespace

std::string Base64::Encode(std::string_view bytes) {
    std::string text((bytes.size() + 2) / 3 * 4, '=');
    for (std::size_t i = 0, to = 0; i < bytes.size(); i += 3, to += 4) {
        std::size_t count = std::min<std::size_t>(3, bytes.size() - i);
        std::uint32_t group = 0;
        for (std::size_t k = 0; k < 3; ++k) {
            group = group << 8 | (k < count ? static_cast<unsigned char>(bytes[i + k]) : 0u);
        }
        // count bytes give count + 1 characters; the rest stay the '=' set at the start. The one
        // byte "M" (77) makes the group 0x4D0000, so the indices are 19 and 16: "TQ==".
        for (std::size_t k = 0; k <= count; ++k) text[to + k] = Alphabet[group >> (18 - 6 * k) & 63];
    }
    return text;
}

std::optional<std::string> Base64::Decode(std::string_view text) {
    if (text.size() % 4 != 0) return std::nullopt;
    std::string bytes;
    bytes.reserve(text.size() / 4 * 3);
    std::size_t padding = text.ends_with("==") ? 2 : text.ends_with('=') ? 1 : 0;
    std::uint32_t group = 0;
    for (std::size_t i = 0; i < text.size(); ++i) {
        // Padding counts as zero bits to fill the last group; the resize at the end drops the
        // bytes it made.
        int value = i < text.size() - padding ? Values[static_cast<unsigned char>(text[i])] : 0;
        if (value < 0) return std::nullopt;
        group = group << 6 | static_cast<std::uint32_t>(value);
        if (i % 4 != 3) continue;
        for (int shift = 16; shift >= 0; shift -= 8) bytes += static_cast<char>(group >> shift & 0xFF);
        group = 0;
    }
    bytes.resize(bytes.size() - padding);
    return bytes;
}

}  // namespace engine
