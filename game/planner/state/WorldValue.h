#pragma once
#include <concepts>
#include <cstddef>
#include <cstdint>
#include <limits>
#include <string>

#include "engine/base/Vector.h"

namespace game {
using namespace engine;

/// The known value of a fact: a truth value, a number or a place; the other parts are unset. The default value means
/// unknown, and equals none of those.
struct WorldValue {
    static constexpr float Nowhere = -std::numeric_limits<float>::infinity();
    static constexpr int NoInt = std::numeric_limits<int>::min();
    static constexpr float NoFloat = std::numeric_limits<float>::lowest();

    WorldValue() = default;
    template <std::same_as<bool> T> WorldValue(T value) : WorldValue(Unset{}) { BValue = value; }
    template <std::same_as<int> T> WorldValue(T value) : WorldValue(Unset{}) { IValue = value; }
    template <std::same_as<float> T> WorldValue(T value) : WorldValue(Unset{}) { FValue = value; }
    WorldValue(Vector3 value) : WorldValue(Unset{}) { V3Value = value; }

    bool operator==(const WorldValue& other) const;
    std::size_t Hash() const;
    std::string ToString() const;

    Vector3 V3Value{0};
    int IValue = 0;
    float FValue = 0;
    bool BValue = false;

private:
    struct Unset {};
    explicit WorldValue(Unset) : V3Value(Nowhere), IValue(NoInt), FValue(NoFloat) {}
};

}  // namespace game
