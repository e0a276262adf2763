/*
 * Wraps numbers into ranges, packs fractions into bytes and back, and smooths the following of a
 * target, without any stored state.
 */
#include "game/vehicles/simulation/MathExtentions.h"

#include <algorithm>
#include <cmath>

#include "engine/base/Math.h"

namespace game {

int MathExtentions::Repeat(int value, int minValue, int maxValue) {
    // A C++ remainder keeps the sign of its dividend: Repeat(-1, 0, 3) has the rest -1, so the
    // count 4 is added, which gives 3.
    const int count = maxValue - minValue + 1, rest = (value - minValue) % count;
    return minValue + (rest < 0 ? rest + count : rest);
}
float MathExtentions::Repeat(float value, float minValue, float maxValue) {
    return minValue + engine::Repeat(value - minValue, maxValue - minValue);
}

std::uint8_t MathExtentions::ToByte01(float value) {
    return static_cast<std::uint8_t>(RoundHalfEven(Clamp01(value) * 255));
}
float MathExtentions::ToFloat01(std::uint8_t value) { return static_cast<float>(value) / 255; }
std::uint8_t MathExtentions::ToByte(float value) {
    // 1 gives 256 and is capped at 255; 0 gives 128, which ToFloat() turns back into exactly 0.
    return static_cast<std::uint8_t>(std::min(Truncate(Clamp(value, -1.0f, 1.0f) * 128 + 128), 255));
}
float MathExtentions::ToFloat(std::uint8_t value) { return (static_cast<float>(value) - 128) / 128; }

Vector3 VectorExtentions::SuperSmoothLerp(Vector3 currentPos, Vector3 targetOldPos, Vector3 targetCurrentPos,
                                          float time, float speed) {
    const float passed = speed * time;
    if (passed <= 0) return currentPos;
    // The distance by which exponential following trails a steady target in the end; the check
    // above prevents a division by 0.
    const Vector3 lag = (targetCurrentPos - targetOldPos) / passed;
    return targetCurrentPos - lag + (currentPos - targetOldPos + lag) * std::exp(-passed);
}

}  // namespace game
