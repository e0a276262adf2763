/*
 * Compares, hashes and prints fact values for the planner. Equality and hash treat zeros and NaNs
 * alike, so that values work as keys, while printing picks the first part that is set: place,
 * integer, float, then truth value.
 */
#include "game/planner/state/WorldValue.h"

#include <bit>
#include <cmath>

#include "engine/base/Format.h"

namespace game {

bool WorldValue::operator==(const WorldValue& other) const {
    const bool bothNoNumber = std::isnan(FValue) && std::isnan(other.FValue);
    return BValue == other.BValue && IValue == other.IValue && (FValue == other.FValue || bothNoNumber) &&
           V3Value == other.V3Value;
}

std::size_t WorldValue::Hash() const {
    const auto bits = [](float value) {  // equal values have the same hash
        // 0.0 and -0.0 compare equal but differ in their bits, and NaNs can too, so both cases get
        // fixed numbers.
        return value == 0 ? 0u : std::isnan(value) ? 1u : std::bit_cast<std::uint32_t>(value);
    };
    std::uint64_t hash = BValue ? 3 : 2;
    for (std::uint32_t part :
         {static_cast<std::uint32_t>(IValue), bits(FValue), bits(V3Value.x), bits(V3Value.y), bits(V3Value.z)}) {
        hash = (hash ^ part) * 0x9E3779B97F4A7C15u;
        hash ^= hash >> 32;
    }
    return hash;
}

std::string WorldValue::ToString() const {
    const float length = std::sqrt(V3Value.x * V3Value.x + V3Value.y * V3Value.y + V3Value.z * V3Value.z);
    // An unset place holds minus infinity, whose squares sum to plus infinity, so this test fails.
    if (length < std::numeric_limits<float>::infinity()) {
        return Format("({0:F2}, {1:F2}, {2:F2})", V3Value.x, V3Value.y, V3Value.z);
    }
    if (IValue != NoInt) return std::to_string(IValue);
    if (FValue > NoFloat) return Format("{0}", FValue);
    return BValue ? "True" : "False";
}

}  // namespace game
