#include "engine/base/Random.h"

#include <cmath>
#include <optional>
#include <random>

#include "engine/base/Errors.h"
#include "engine/base/Geometry.h"

namespace engine {
namespace {

std::uint64_t SystemBits() {
    static std::random_device system;
    return std::uint64_t{system()} << 32 | system();
}

RandomGenerator& Source() {
    static RandomGenerator source(static_cast<std::int32_t>(SystemBits()));
    return source;
}
std::optional<RandomGenerator> s_identities;

}  // namespace

std::uint64_t RandomGenerator::NextBits() {  // an even walk over all 64-bit numbers, scrambled
    std::uint64_t bits = _state += 0x9E3779B97F4A7C15u;
    bits = (bits ^ bits >> 30) * 0xBF58476D1CE4E5B9u;
    bits = (bits ^ bits >> 27) * 0x94D049BB133111EBu;
    return bits ^ bits >> 31;
}

int RandomGenerator::Next(int min, int max) {
    if (min > max) throw ArgumentOutOfRangeError("'minValue' cannot be greater than maxValue.");
    std::uint64_t count = static_cast<std::uint64_t>(std::int64_t{max} - min);
    return static_cast<int>(min + static_cast<std::int64_t>((NextBits() >> 32) * count >> 32));
}

double RandomGenerator::NextDouble() { return static_cast<double>(NextBits() >> 11) * 0x1p-53; }

void Random::SetSeed(std::uint32_t seed) {
    Source() = RandomGenerator(static_cast<std::int32_t>(seed));
    s_identities.emplace(static_cast<std::int32_t>(~seed));
}

float Random::Range(float min, float max) {
    constexpr double Steps = 0x1p-53;
    double share = static_cast<double>(Source().NextBits() >> 11) * Steps;
    return static_cast<float>(min + (static_cast<double>(max) - min) * share);  // rounding can reach max
}

int Random::Range(int min, int max) { return min <= max ? Source().Next(min, max) : Source().Next(max, min) + 1; }

std::size_t Random::Index(std::size_t count) {
    if (count == 0) throw ArgumentOutOfRangeError("There is nothing to choose from");
    return static_cast<std::size_t>(Range(0, static_cast<int>(count)));
}
Vector2 Random::InsideUnitCircle() {
    float radius = std::sqrt(Value()), angle = Range(0.0f, 6.2831853f);
    return {radius * std::cos(angle), radius * std::sin(angle)};
}

Vector3 Random::OnUnitSphere() {
    float height = Range(-1.0f, 1.0f), angle = Range(0.0f, 6.2831853f);
    float radius = std::sqrt(std::fmax(0, 1 - height * height));
    return {radius * std::cos(angle), height, radius * std::sin(angle)};
}

Vector3 Random::InsideUnitSphere() {
    Vector3 direction = OnUnitSphere();
    return direction * std::cbrt(Value());
}

Quaternion Random::Rotation() {
    Vector3 axis = OnUnitSphere();
    float angle = Range(0.0f, 360.0f);
    return AngleAxis(angle, axis);
}

std::uint64_t Random::Identity() { return s_identities ? s_identities->NextBits() : SystemBits(); }

}  // namespace engine
