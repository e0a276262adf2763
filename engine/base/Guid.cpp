#include "engine/base/Guid.h"

#include <cstring>

#include "engine/base/Random.h"

namespace engine {
namespace {

bool IsHyphen(std::size_t at) { return at == 8 || at == 13 || at == 18 || at == 23; }

int DigitOf(char c) {
    if (c >= '0' && c <= '9') return c - '0';
    if (c >= 'a' && c <= 'f') return c - 'a' + 10;
    return c >= 'A' && c <= 'F' ? c - 'A' + 10 : -1;
}

}  // namespace

Guid Guid::New() {
    Guid guid;
    for (std::size_t at : {0, 8}) {
        std::uint64_t bits = Random::Identity();
        std::memcpy(&guid.Bytes[at], &bits, sizeof(bits));
    }
    guid.Bytes[6] = static_cast<std::uint8_t>((guid.Bytes[6] & 0x0F) | 0x40);  // marks it as a random one
    guid.Bytes[8] = static_cast<std::uint8_t>((guid.Bytes[8] & 0x3F) | 0x80);
    return guid;
}

std::optional<Guid> Guid::FromText(std::string_view text) {
    if (text.size() != 36) return {};
    Guid guid;
    std::size_t digit = 0;
    for (std::size_t i = 0; i < text.size(); ++i) {
        if (IsHyphen(i)) {
            if (text[i] != '-') return {};
            continue;
        }
        int value = DigitOf(text[i]);
        if (value < 0) return {};
        auto& byte = guid.Bytes[digit++ / 2];
        byte = static_cast<std::uint8_t>(byte << 4 | value);
    }
    return guid;
}

std::string Guid::ToText() const {
    std::string text;
    for (std::uint8_t byte : Bytes) {
        if (IsHyphen(text.size())) text += '-';
        text += "0123456789abcdef"[byte >> 4];
        text += "0123456789abcdef"[byte & 15];
    }
    return text;
}

std::int32_t Guid::Hash() const {
    std::uint32_t words[4];
    std::memcpy(words, Bytes.data(), sizeof(words));
    return static_cast<std::int32_t>(words[0] ^ words[1] ^ words[2] ^ words[3]);
}

}  // namespace engine
