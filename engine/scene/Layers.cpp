/*
 * Finds a layer's number by its name, in a table filled at compile time whose positions are the
 * layer numbers.
 */
#include "engine/scene/Layers.h"

#include <array>

namespace engine {
namespace {

// One entry for each bit of a 32-bit mask; numbers without a layer keep an empty name.
constexpr std::array<std::string_view, 32> Names = [] {
    std::array<std::string_view, 32> names;
    const auto set = [&names](Layer layer, std::string_view name) { names[static_cast<std::size_t>(layer)] = name; };
    set(Layer::Default, "Default");
    set(Layer::TransparentFX, "TransparentFX");
    set(Layer::IgnoreRaycast, "Ignore Raycast");
    set(Layer::Water, "Water");
    set(Layer::UI, "UI");
    set(Layer::Environment, "Environment");
    set(Layer::Unit, "Unit");
    set(Layer::UnitDetector, "UnitDetector");
    set(Layer::SkillUsing, "SkillUsing");
    set(Layer::Car, "Car");
    set(Layer::CarStopSignal, "CarStopSignal");
    set(Layer::Damagable, "Damagable");
    set(Layer::Ragdoll, "Ragdoll");
    set(Layer::Destroyable, "Destroyable");
    set(Layer::HeadTrack, "HeadTrack");
    set(Layer::Mark, "Mark");
    return names;
}();

}  // namespace

// The match is exact: "Ignore Raycast" gives 2, "IgnoreRaycast" gives -1. An empty name gives -1
// too, instead of matching the first unnamed number, 3.
int LayerByName(std::string_view name) {
    for (std::size_t i = 0; i < Names.size(); ++i)
        if (!name.empty() && Names[i] == name) return static_cast<int>(i);
    return -1;
}

}  // namespace engine
