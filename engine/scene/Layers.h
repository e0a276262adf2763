#pragma once
#include <cstdint>
#include <string_view>

namespace engine {

/// The one table of layers. Authored masks contain these numbers, so they never change. engine/physics/LayerPairs.h
/// lists which layers touch each other.
enum class Layer : std::uint8_t {
    Default = 0,
    TransparentFX = 1,
    IgnoreRaycast = 2,
    Water = 4,
    UI = 5,
    Environment = 6,
    Unit = 8,          // people's capsules
    UnitDetector = 9,  // volumes that notice people and cars
    SkillUsing = 10,   // people that others pass through: in a car, climbing, dead
    Car = 11,
    CarStopSignal = 12,  // where cars stop; found only by casts
    Damagable = 13,      // spheres that deal damage
    Ragdoll = 14,        // people's limbs
    Destroyable = 15,    // props
    HeadTrack = 16,      // things people look at
    Mark = 17,           // markers for the player; hidden in cutscenes
};

constexpr std::uint32_t MaskOf(Layer layer) { return 1u << static_cast<unsigned>(layer); }
template <class... More> constexpr std::uint32_t MaskOf(Layer layer, More... more) {
    return MaskOf(layer) | MaskOf(more...);
}

int LayerByName(std::string_view name);  // -1: there is none

}  // namespace engine
