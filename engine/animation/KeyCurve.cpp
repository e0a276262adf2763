#include "engine/animation/KeyCurve.h"

#include <algorithm>

namespace engine {

void KeyCurve::FindSlopes(bool wraps, bool hasFlatEnds) {
    _wraps = wraps;
    std::size_t count = Keys.size();
    if (count < 2) return;
    auto rise = [&](std::size_t from, int axis) {
        std::size_t to = (from + 1) % count;
        float time = Keys[to].Time - Keys[from].Time + (to == 0 ? 1.0f : 0.0f);
        return time > 1e-5f ? (Keys[to].Value[axis] - Keys[from].Value[axis]) / time : 0.0f;
    };
    for (std::size_t i = 0; i < count; ++i) {
        for (int axis = 0; axis < 3; ++axis) {
            float& slope = Keys[i].Slope[axis];
            if (!wraps && (i == 0 || i == count - 1)) {
                slope = hasFlatEnds ? 0 : rise(i == 0 ? 0 : count - 2, axis);
                continue;
            }
            float before = rise((i + count - 1) % count, axis), after = rise(i, axis);
            slope = before * after <= 0 ? 0 : 2 * before * after / (before + after);
        }
    }
}

Vector3 KeyCurve::At(float time) const {
    if (Keys.empty()) return Vector3{0};
    if (Keys.size() == 1) return Keys[0].Value;
    if (!_wraps) time = std::clamp(time, Keys.front().Time, Keys.back().Time);
    auto next = std::upper_bound(Keys.begin(), Keys.end(), time, [](float t, const Key& key) { return t < key.Time; });
    if (next == Keys.end() && !_wraps) return Keys.back().Value;
    const Key& a = next == Keys.begin() ? Keys.back() : next[-1];
    const Key& b = next == Keys.end() ? Keys.front() : *next;
    float length = b.Time - a.Time, from = time - a.Time;
    if (length <= 0) length += 1;  // across the seam
    if (from < 0) from += 1;
    float u = length > 1e-5f ? from / length : 0, u2 = u * u, u3 = u2 * u;
    return a.Value * (2 * u3 - 3 * u2 + 1) + a.Slope * (length * (u3 - 2 * u2 + u)) + b.Value * (3 * u2 - 2 * u3) +
           b.Slope * (length * (u3 - u2));
}

}  // namespace engine
