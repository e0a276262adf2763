#pragma once
#include <cstdint>

#include "engine/base/Type.h"

namespace engine {

/// What is painted on the flat pieces that effects are made of. The shader draws them: there are no pictures to load.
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
    Picture,  // of a sprite; only SpriteRenderer makes it
};
DESCRIBE_ENUM(EffectLook, Soft, Disc, Smoke, Streak, Ring, Star, Flame, Plain, Hole, Cracks, Splash, Tyre, Picture)

/// How effects are painted.
struct EffectPaint {
    EffectLook Look = EffectLook::Soft;
    float Shine = 0;  // 0: lit like everything else, 1: light of its own
    DESCRIBED(EffectPaint)
};

}  // namespace engine
