#pragma once
#include <cstdint>
#include <string_view>

namespace engine {

/// The one table of layers. Authored masks hold these numbers, so they never change. What meets what is told in
/// engine/physics/LayerPairs.h.
enum class Layer : std::uint8_t {
    Default = 0,
    TransparentFX = 1,
    IgnoreRaycast = 2,
    Water = 4,
    UI = 5,
    Environment = 6,
    Unit = 8,          // people's capsules
    UnitDetector = 9,  // volumes that notice people and cars
    SkillUsing = 10,   // people whom others pass through: in a car, climbing, dead
    Car = 11,
    CarStopSignal = 12,  // where cars stop; only casts find it
    Damagable = 13,      // spheres that hit
    Ragdoll = 14,        // people's limbs
    Destroyable = 15,    // props
    HeadTrack = 16,      // what people look at
    Mark = 17,           // tells the player where something is; cutscenes leave it out
};

constexpr std::uint32_t MaskOf(Layer layer) { return 1u << static_cast<unsigned>(layer); }
template <class... More> constexpr std::uint32_t MaskOf(Layer layer, More... more) {
    return MaskOf(layer) | MaskOf(more...);
}

int LayerByName(std::string_view name);  // -1: there is none

}  // namespace engine
