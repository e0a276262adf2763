#pragma once
#include <cstddef>
#include <cstdint>
#include <string_view>

namespace game {

/// A fact that an agent can know, such as "IsAlive". Only one byte of the name's hash is kept: names that share it
/// always mean the same fact.
class WorldKey {
public:
    constexpr WorldKey() = default;
    constexpr explicit WorldKey(std::string_view name) : _hashCode(HashOf(name)) {}
    constexpr std::uint8_t HashCode() const { return _hashCode; }
    constexpr bool operator==(const WorldKey&) const = default;
    static constexpr std::string_view Text = "GOAP.WorldKey";  // its real name isn't kept

private:
    static constexpr std::uint8_t HashOf(std::string_view name) {
        std::uint32_t sums[2]{5381, 5381};
        for (std::size_t i = 0; i < name.size(); ++i) {
            sums[i % 2] = (sums[i % 2] * 33) ^ static_cast<std::uint8_t>(name[i]);
        }
        return static_cast<std::uint8_t>(sums[0] + sums[1] * 1566083941u);
    }

    std::uint8_t _hashCode = 0;
};

}  // namespace game
