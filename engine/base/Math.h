#pragma once

namespace engine {

// Numbers. Shares ("lerp factors") are limited to 0..1, angles are in degrees.

/// `low` if the value is below it, else `high` if it is above that, even when low > high. NaN stays.
template <class T> constexpr T Clamp(T value, T low, T high) {
    if (value < low) return low;
    return value > high ? high : value;
}
constexpr float Clamp01(float value) { return Clamp(value, 0.0f, 1.0f); }
constexpr float Lerp(float from, float to, float share) { return from + (to - from) * Clamp01(share); }
/// How far the value is between from and to, 0..1; 0 if these are equal.
constexpr float InverseLerp(float from, float to, float value) {
    return from == to ? 0 : Clamp01((value - from) / (to - from));
}
/// Starts and ends slowly.
constexpr float SmoothStep(float from, float to, float share) {
    share = Clamp01(share);
    return from + (to - from) * share * share * (3 - 2 * share);
}
/// Ends exactly on the target.
constexpr float MoveTowards(float current, float target, float step) {
    float gap = target - current;
    if ((gap < 0 ? -gap : gap) <= step) return target;
    return current + (gap < 0 ? -step : step);
}
/// Follows a target like a critically damped spring that takes about `smoothTime` seconds. The velocity is its memory.
float SmoothDamp(float current, float target, float& velocity, float smoothTime, float seconds, float maxSpeed = 1e30f);

/// Equal apart from rounding: to a millionth of the larger one.
bool Approximately(float a, float b);

/// value modulo length: from 0 to below length, even for negative values.
float Repeat(float value, float length);
/// The shortest turn between two angles, above -180 to 180.
float DeltaAngle(float from, float to);

// To whole numbers. A value out of range becomes the nearest one, NaN becomes 0.
int RoundHalfEven(double value);
int Truncate(double value);  // towards zero
int FloorToInt(double value);
int CeilToInt(double value);

/// Smooth noise in a plane, 0..1; 0.5 at whole numbers.
float PerlinNoise(float x, float y);

}  // namespace engine
