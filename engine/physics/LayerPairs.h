#pragma once
#include <cstdint>

#include "engine/scene/Layers.h"

namespace engine {

/// Which layers touch each other at start: bodies, characters and triggers, not casts. All others do.
struct LayerPairs {
    Layer One;
    std::uint32_t PassesThrough;
};
constexpr LayerPairs LayersApart[] = {
    {Layer::CarStopSignal, ~0u},
    {Layer::UnitDetector,
     MaskOf(Layer::Environment, Layer::UnitDetector, Layer::Damagable, Layer::Ragdoll, Layer::HeadTrack)},
    // In a car its own hull is around them.
    {Layer::SkillUsing, MaskOf(Layer::Unit, Layer::SkillUsing, Layer::Car, Layer::Damagable, Layer::Ragdoll)},
    {Layer::Damagable, MaskOf(Layer::Environment, Layer::HeadTrack)},
    {Layer::Ragdoll, MaskOf(Layer::Unit, Layer::HeadTrack)},  // a capsule holds its own limbs
    {Layer::HeadTrack, MaskOf(Layer::Environment, Layer::Destroyable)},
};

}  // namespace engine
