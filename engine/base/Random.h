#pragma once
#include <cstddef>
#include <cstdint>
#include <iterator>

#include "engine/base/Quaternion.h"
#include "engine/base/Vector.h"

namespace engine {

/// The same seed gives the same numbers.
class RandomGenerator {
public:
    explicit RandomGenerator(std::int32_t seed) : _state(static_cast<std::uint32_t>(seed)) {}
    int Next(int min, int max);  // below max, or min if they are equal; min > max is an error
    double NextDouble();         // below 1
    std::uint64_t NextBits();

private:
    std::uint64_t _state;
};

/// The engine's own generator, for things that only have to look random. Differs in each run unless it is seeded.
struct Random {
    static void SetSeed(std::uint32_t seed);
    static float Value() { return Range(0.0f, 1.0f); }
    static float Range(float min, float max);  // min and max included
    static float In(Vector2 range) { return Range(range.x, range.y); }
    static int Range(int min, int max);  // below max, or min if they are equal
    /// Throws for an empty list.
    template <class List> static decltype(auto) OneOf(List&& list) { return list[Index(std::size(list))]; }
    static Vector2 InsideUnitCircle();
    static Vector3 InsideUnitSphere();
    static Vector3 OnUnitSphere();
    static Quaternion Rotation();
    /// For identities: from the system's own source, unless a seed was set.
    static std::uint64_t Identity();

private:
    static std::size_t Index(std::size_t count);
};

}  // namespace engine
