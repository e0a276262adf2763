#pragma once
#include <vector>

#include "engine/base/Color.h"
#include "engine/base/Type.h"

namespace engine {

struct GradientColorKey {
    Color Value;  // its alpha doesn't count
    float Time = 0;
    DESCRIBED(GradientColorKey)
};
struct GradientAlphaKey {
    float Alpha = 1;
    float Time = 0;
    DESCRIBED(GradientAlphaKey)
};

/// Colours over 0..1, and how opaque they are over the same range. It blends evenly between two keys.
struct Gradient {
    std::vector<GradientColorKey> ColorKeys;  // both lists in order of time; without keys: white, opaque
    std::vector<GradientAlphaKey> AlphaKeys;

    Color Evaluate(float time) const;
    void AfterLoad();  // puts the keys in order
    DESCRIBED(Gradient)
};

Color Lerp(Color from, Color to, float share);

}  // namespace engine
