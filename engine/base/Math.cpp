#include "engine/base/Math.h"

#include <algorithm>
#include <cmath>
#include <cstdint>
#include <limits>

namespace engine {
namespace {

int ToInt(double whole) {
    if (std::isnan(whole)) return 0;
    return static_cast<int>(std::clamp(whole, static_cast<double>(std::numeric_limits<int>::min()),
                                       static_cast<double>(std::numeric_limits<int>::max())));
}

/// How far the point lies along the direction that belongs to this corner of the lattice.
float Slope(std::uint32_t x, std::uint32_t y, float dx, float dy) {
    std::uint32_t hash = x * 0x9E3779B1u ^ y * 0x85EBCA77u;
    hash = (hash ^ hash >> 15) * 0x2C1B3C6Du;
    hash = (hash ^ hash >> 12) * 0x297A2D39u;
    constexpr float Half = 0.70710678f;
    constexpr float Directions[8][2] = {{1, 0},  {Half, Half},   {0, 1},  {-Half, Half},
                                        {-1, 0}, {-Half, -Half}, {0, -1}, {Half, -Half}};
    const float* direction = Directions[hash >> 29];
    return direction[0] * dx + direction[1] * dy;
}

}  // namespace

float SmoothDamp(float current, float target, float& velocity, float smoothTime, float seconds, float maxSpeed) {
    if (seconds <= 0) return current;
    smoothTime = std::max(smoothTime, 0.0001f);
    float stiffness = 2 / smoothTime, x = stiffness * seconds;
    float decay = 1 / (1 + x + 0.48f * x * x + 0.235f * x * x * x);  // near exp(-x), and never unstable
    float gap = Clamp(current - target, -maxSpeed * smoothTime, maxSpeed * smoothTime);
    float goal = current - gap;
    float push = (velocity + stiffness * gap) * seconds;
    velocity = (velocity - stiffness * push) * decay;
    float next = goal + (gap + push) * decay;
    if ((target - current) * (next - target) > 0) {  // it never overshoots
        next = target;
        velocity = 0;
    }
    return next;
}

bool Approximately(float a, float b) {
    constexpr float Tiny = std::numeric_limits<float>::denorm_min() * 8;
    return std::abs(b - a) < std::max(1e-6f * std::max(std::abs(a), std::abs(b)), Tiny);
}

float Repeat(float value, float length) {
    return Clamp(value - std::floor(value / length) * length, 0.0f, std::nextafter(length, 0.0f));
}

float DeltaAngle(float from, float to) {
    float turn = Repeat(to - from, 360);
    return turn > 180 ? turn - 360 : turn;
}

int RoundHalfEven(double value) { return ToInt(value - std::remainder(value, 1.0)); }
int Truncate(double value) { return ToInt(std::trunc(value)); }
int FloorToInt(double value) { return ToInt(std::floor(value)); }
int CeilToInt(double value) { return ToInt(std::ceil(value)); }

float PerlinNoise(float x, float y) {
    if (!std::isfinite(x) || !std::isfinite(y)) return 0.5f;
    float left = std::floor(x), low = std::floor(y);
    float dx = x - left, dy = y - low;
    auto cell = [](float at) {
        return static_cast<std::uint32_t>(static_cast<std::int64_t>(std::fmod(at, 4294967296.0f)));
    };
    std::uint32_t column = cell(left), row = cell(low);
    auto ease = [](float t) { return t * t * t * (t * (t * 6 - 15) + 10); };
    float lower = std::lerp(Slope(column, row, dx, dy), Slope(column + 1, row, dx - 1, dy), ease(dx));
    float upper = std::lerp(Slope(column, row + 1, dx, dy - 1), Slope(column + 1, row + 1, dx - 1, dy - 1), ease(dx));
    return Clamp01(0.5f + std::lerp(lower, upper, ease(dy)) * 0.70710678f);
}

}  // namespace engine
