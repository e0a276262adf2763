#pragma once
#include <cstdint>
#include <string_view>

namespace engine {

/// The one table of layers. Authored masks hold these numbers, so they never change.
enum class Layer : std::uint8_t {
    Default = 0,
    TransparentFX = 1,
    IgnoreRaycast = 2,
    Water = 4,
    UI = 5,
    Environment = 6,
    Car = 11,
};

constexpr std::uint32_t MaskOf(Layer layer) { return 1u << static_cast<unsigned>(layer); }

}  // namespace engine
