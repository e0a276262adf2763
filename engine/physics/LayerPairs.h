#pragma once
#include <cstdint>

#include "engine/scene/Layers.h"

namespace engine {

/// The layers that don't touch each other initially: bodies, characters and triggers, not casts. All others do.
struct LayerPairs {
    Layer One;
    std::uint32_t PassesThrough;
};
constexpr LayerPairs LayersApart[] = {
    {Layer::CarStopSignal, ~0u},
    {Layer::UnitDetector,
     MaskOf(Layer::Environment, Layer::UnitDetector, Layer::Damagable, Layer::Ragdoll, Layer::HeadTrack)},
    // People in a car are surrounded by its hull.
    {Layer::SkillUsing, MaskOf(Layer::Unit, Layer::SkillUsing, Layer::Car, Layer::Damagable, Layer::Ragdoll)},
    {Layer::Damagable, MaskOf(Layer::Environment, Layer::HeadTrack)},
    {Layer::Ragdoll, MaskOf(Layer::Unit, Layer::HeadTrack)},  // a character's capsule contains his own limbs
    {Layer::HeadTrack, MaskOf(Layer::Environment, Layer::Destroyable)},
};

}  // namespace engine
