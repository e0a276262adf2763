#pragma once
#include <array>
#include <cstdint>
#include <optional>
#include <string>
#include <string_view>

namespace engine {

/// A unique number of 128 bits.
struct Guid {
    std::array<std::uint8_t, 16> Bytes{};

    static Guid New();  // repeatable after Random::SetSeed
    static std::optional<Guid> FromText(std::string_view text);
    std::string ToText() const;  // "0f8fad5b-d9cb-469f-a165-70867728950e"
    std::int32_t Hash() const;   // its four 32-bit words combined by xor
    auto operator<=>(const Guid&) const = default;
};

}  // namespace engine
