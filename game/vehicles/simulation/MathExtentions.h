#pragma once
#include <cstdint>

#include "engine/base/Vector.h"

namespace game {
using namespace engine;

/// Numbers as the vehicles count them: in circles, and in single bytes for whoever sends them.
struct MathExtentions {
    /// Into the range, its ends included: the index before the first is the last.
    static int Repeat(int value, int minValue, int maxValue);
    /// Into the range, without its end.
    static float Repeat(float value, float minValue, float maxValue);
    static std::uint8_t ToByte01(float value);  // of 0 to 1
    static float ToFloat01(std::uint8_t value);
    static std::uint8_t ToByte(float value);  // of -1 to 1
    static float ToFloat(std::uint8_t value);
};
struct VectorExtentions {
    /// Where one is after that time who follows a target that moves evenly: it never jerks, whatever the frames take.
    static Vector3 SuperSmoothLerp(Vector3 currentPos, Vector3 targetOldPos, Vector3 targetCurrentPos, float time,
                                   float speed);
};

}  // namespace game
