#include "engine/tween/Ease.h"

#include <cmath>

#include "engine/base/Geometry.h"

namespace engine {
namespace {

float Bounce(float t) {
    constexpr float N = 7.5625f, D = 2.75f;
    if (t < 1 / D) return N * t * t;
    // Each bounce is lower than the last; its top is halfway between two touches of the ground.
    float top = t < 2 / D ? 1.5f / D : t < 2.5f / D ? 2.25f / D : 2.625f / D;
    float height = t < 2 / D ? 0.75f : t < 2.5f / D ? 0.9375f : 0.984375f;
    return N * (t - top) * (t - top) + height;
}
float Back(float t) { return t * t * (2.70158f * t - 1.70158f); }

/// Runs a curve forwards in the first half and backwards in the second.
template <class In> float Both(In in, float t) { return t < 0.5f ? in(2 * t) / 2 : 1 - in(2 - 2 * t) / 2; }

}  // namespace

float Eased(Ease ease, float t) {
    if (t <= 0) return 0;
    if (t >= 1) return 1;
    float u = 1 - t;
    switch (ease) {
        case Ease::Linear:
            return t;
        case Ease::InQuad:
            return t * t;
        case Ease::OutQuad:
            return 1 - u * u;
        case Ease::InOutQuad:
            return Both([](float x) { return x * x; }, t);
        case Ease::InCubic:
            return t * t * t;
        case Ease::OutCubic:
            return 1 - u * u * u;
        case Ease::InOutCubic:
            return Both([](float x) { return x * x * x; }, t);
        case Ease::InQuint:
            return t * t * t * t * t;
        case Ease::OutQuint:
            return 1 - u * u * u * u * u;
        case Ease::InSine:
            return 1 - std::cos(t * Pi / 2);
        case Ease::OutSine:
            return std::sin(t * Pi / 2);
        case Ease::InOutSine:
            return (1 - std::cos(t * Pi)) / 2;
        case Ease::InCirc:
            return 1 - std::sqrt(1 - t * t);
        case Ease::OutCirc:
            return std::sqrt(1 - u * u);
        case Ease::InBack:
            return Back(t);
        case Ease::OutBack:
            return 1 - Back(u);
        case Ease::InOutBack:
            return Both(Back, t);
        case Ease::InBounce:
            return 1 - Bounce(u);
        case Ease::OutBounce:
            return Bounce(t);
        case Ease::OutElastic:
            return std::pow(2.0f, -10 * t) * std::sin((t * 10 - 0.75f) * 2 * Pi / 3) + 1;
    }
    return t;
}

}  // namespace engine
