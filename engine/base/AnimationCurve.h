#pragma once
#include <initializer_list>
#include <limits>
#include <vector>

#include "engine/base/Type.h"

namespace engine {

/// A point of a curve with its slopes before and after it. If a slope isn't given, the curve runs smoothly through the
/// neighbours without overshooting their values.
struct Keyframe {
    static constexpr float Smooth = std::numeric_limits<float>::quiet_NaN();
    static constexpr float Step = 1e30f;  // as a slope: the value before it holds until the next key
    static constexpr float Third = 1 / 3.0f;

    float Time = 0, Value = 0;
    float InTangent = Smooth, OutTangent = Smooth;
    float InWeight = Third, OutWeight = Third;  // share of the time to the neighbour over which the slope counts, 0..1

    DESCRIBED(Keyframe)
};

/// An authored value over time. Data writes it as the list of its keys: [{"Time": 0, "Value": 1}, …].
struct AnimationCurve {
    using ListItem = Keyframe;
    std::vector<Keyframe> Items;  // in the order of time

    AnimationCurve() = default;
    AnimationCurve(std::initializer_list<Keyframe> keys) : Items(keys) {}
    static AnimationCurve Constant(float value);
    static AnimationCurve Linear(float startTime = 0, float startValue = 0, float endTime = 1, float endValue = 1);
    /// Starts and ends at rest.
    static AnimationCurve EaseInOut(float startTime = 0, float startValue = 0, float endTime = 1, float endValue = 1);

    /// Before the first key and after the last their values hold. 0 without keys.
    float Evaluate(float time) const;
    void AfterLoad();  // puts the keys in order
};

}  // namespace engine
