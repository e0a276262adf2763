#pragma once
#include <cstdint>

namespace game {

struct LayerUtility {
    /// The highest layer in a mask; 31 if it is empty.
    static constexpr int ToLayer(std::int32_t mask) {
        int layer = mask < 1 ? 31 : 0;
        for (auto rest = static_cast<std::uint32_t>(mask); mask > 1 && rest > 1; rest /= 2) ++layer;
        return layer;
    }
    /// Never true for layer 31.
    static constexpr bool Includes(std::uint32_t mask, int layer) { return layer != 31 && (mask >> layer & 1) != 0; }
};

}  // namespace game
