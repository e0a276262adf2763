#pragma once
#include <cstdint>

#include "engine/base/Vector.h"

namespace game {
using namespace engine;

/// Number helpers for vehicles: values that wrap round, and single bytes for sending.
struct MathExtentions {
    /// Wraps the value into the range, including both ends: the index before the first is the last.
    static int Repeat(int value, int minValue, int maxValue);
    /// Wraps the value into the range, excluding its end.
    static float Repeat(float value, float minValue, float maxValue);
    static std::uint8_t ToByte01(float value);  // from 0 to 1
    static float ToFloat01(std::uint8_t value);
    static std::uint8_t ToByte(float value);  // from -1 to 1
    static float ToFloat(std::uint8_t value);
};
struct VectorExtentions {
    /// The place after this time when following a steadily moving target. Smooth, however long the frames are.
    static Vector3 SuperSmoothLerp(Vector3 currentPos, Vector3 targetOldPos, Vector3 targetCurrentPos, float time,
                                   float speed);
};

}  // namespace game
