#pragma once
#include <cstdint>

#include "engine/base/Type.h"

namespace engine {

/// The pattern on the flat pieces that effects consist of. The shader draws them, so there are no pictures to load.
enum class EffectLook : std::uint8_t {
    Soft,    // a ball of light or haze
    Disc,    // with an edge
    Smoke,   // a puff
    Streak,  // bright along its middle
    Ring,
    Star,  // four rays
    Flame,
    Plain,    // filled: lines, shards, paper
    Hole,     // of a bullet
    Cracks,   // in glass
    Splash,   // blots
    Tyre,     // rubber on the road
    Picture,  // a sprite's; only SpriteRenderer uses it
};
DESCRIBE_ENUM(EffectLook, Soft, Disc, Smoke, Streak, Ring, Star, Flame, Plain, Hole, Cracks, Splash, Tyre, Picture)

/// How effects are drawn.
struct EffectPaint {
    EffectLook Look = EffectLook::Soft;
    float Shine = 0;  // 0: lit like everything else, 1: glows by itself
    DESCRIBED(EffectPaint)
};

}  // namespace engine
