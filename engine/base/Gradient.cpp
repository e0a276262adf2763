#include "engine/base/Gradient.h"

#include <algorithm>

#include "engine/base/Math.h"

namespace engine {
namespace {

/// The two keys around a time, and how far it is between them, 0..1.
template <class Key> auto Around(const std::vector<Key>& keys, float time) {
    struct {
        const Key *From, *To;
        float Share;
    } found{&keys.front(), &keys.front(), 0};
    for (const Key& key : keys) {
        found.From = found.To;
        found.To = &key;
        if (key.Time >= time) break;
    }
    found.Share = InverseLerp(found.From->Time, found.To->Time, time);
    if (found.From->Time == found.To->Time) found.From = found.To;
    return found;
}

}  // namespace

Color Lerp(Color from, Color to, float share) {
    return {Lerp(from.R, to.R, share), Lerp(from.G, to.G, share), Lerp(from.B, to.B, share), Lerp(from.A, to.A, share)};
}

Color Gradient::Evaluate(float time) const {
    time = Clamp01(time);
    Color color;
    if (!ColorKeys.empty()) {
        auto keys = Around(ColorKeys, time);
        color = Lerp(keys.From->Value, keys.To->Value, keys.Share);
    }
    color.A = 1;
    if (!AlphaKeys.empty()) {
        auto keys = Around(AlphaKeys, time);
        color.A = Lerp(keys.From->Alpha, keys.To->Alpha, keys.Share);
    }
    return color;
}

void Gradient::AfterLoad() {
    auto isEarlier = [](const auto& a, const auto& b) { return a.Time < b.Time; };
    std::stable_sort(ColorKeys.begin(), ColorKeys.end(), isEarlier);
    std::stable_sort(AlphaKeys.begin(), AlphaKeys.end(), isEarlier);
}

DESCRIBE(GradientColorKey, Value, Time)
DESCRIBE(GradientAlphaKey, Alpha, Time)
DESCRIBE(Gradient, ColorKeys, AlphaKeys)

}  // namespace engine
