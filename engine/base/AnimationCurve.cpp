#include "engine/base/AnimationCurve.h"

#include <algorithm>
#include <cmath>

#include "engine/base/Math.h"

namespace engine {
namespace {

float SlopeBetween(const Keyframe& a, const Keyframe& b) {
    float time = b.Time - a.Time;
    return time > 0 ? (b.Value - a.Value) / time : 0;
}

float SmoothSlope(const std::vector<Keyframe>& keys, std::size_t at) {
    if (at == 0) return SlopeBetween(keys[0], keys[1]);
    if (at + 1 == keys.size()) return SlopeBetween(keys[at - 1], keys[at]);
    float before = SlopeBetween(keys[at - 1], keys[at]), after = SlopeBetween(keys[at], keys[at + 1]);
    return before * after <= 0 ? 0 : 2 * before * after / (before + after);
}

/// One coordinate of the cubic curve from 0 to 1 with these handles.
float Along(float first, float second, float t) {
    float s = 1 - t;
    return 3 * s * s * t * first + 3 * s * t * t * second + t * t * t;
}

/// The curve's own parameter at a share of the time. Handles between 0 and 1 never let time run backwards.
float ParameterAt(float share, float first, float second) {
    float low = 0, high = 1, t = share;
    for (int i = 0; i < 24; ++i) {
        float error = Along(first, second, t) - share;
        if (std::abs(error) < 1e-6f) break;
        (error > 0 ? high : low) = t;
        float s = 1 - t;
        float slope = 3 * s * s * first + 6 * s * t * (second - first) + 3 * t * t * (1 - second);
        float next = slope > 1e-4f ? t - error / slope : low;
        t = next > low && next < high ? next : (low + high) / 2;
    }
    return t;
}

bool IsThird(float weight) { return std::abs(weight - Keyframe::Third) < 1e-4f; }

}  // namespace

AnimationCurve AnimationCurve::Constant(float value) { return {{0, value, 0, 0}}; }
AnimationCurve AnimationCurve::Linear(float startTime, float startValue, float endTime, float endValue) {
    return {{startTime, startValue}, {endTime, endValue}};
}
AnimationCurve AnimationCurve::EaseInOut(float startTime, float startValue, float endTime, float endValue) {
    return {{startTime, startValue, 0, 0}, {endTime, endValue, 0, 0}};
}

float AnimationCurve::Evaluate(float time) const {
    if (Items.empty()) return 0;
    if (!(time > Items.front().Time)) return Items.front().Value;
    if (time >= Items.back().Time) return Items.back().Value;
    auto next =
        std::upper_bound(Items.begin(), Items.end(), time, [](float at, const Keyframe& key) { return at < key.Time; });
    const Keyframe &a = next[-1], &b = *next;
    auto index = static_cast<std::size_t>(next - Items.begin());
    float start = std::isnan(a.OutTangent) ? SmoothSlope(Items, index - 1) : a.OutTangent;
    float end = std::isnan(b.InTangent) ? SmoothSlope(Items, index) : b.InTangent;
    if (std::abs(start) >= Keyframe::Step || std::abs(end) >= Keyframe::Step) return a.Value;

    float length = b.Time - a.Time;
    float t = (time - a.Time) / length;
    float out = Keyframe::Third, in = Keyframe::Third;
    if (!IsThird(a.OutWeight) || !IsThird(b.InWeight)) {
        out = Clamp01(a.OutWeight);
        in = Clamp01(b.InWeight);
        t = ParameterAt(t, out, 1 - in);
    }
    float s = 1 - t;
    return a.Value * s * s * s + 3 * (a.Value + start * out * length) * s * s * t +
           3 * (b.Value - end * in * length) * s * t * t + b.Value * t * t * t;
}

void AnimationCurve::AfterLoad() {
    std::stable_sort(Items.begin(), Items.end(), [](const Keyframe& a, const Keyframe& b) { return a.Time < b.Time; });
}

DESCRIBE(Keyframe, Time, Value, InTangent, OutTangent, InWeight, OutWeight)

}  // namespace engine
