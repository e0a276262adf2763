#pragma once
#include <bit>
#include <cstdint>

#include "engine/base/Vector.h"

namespace game {
using namespace engine;

/// Identifies the victim or place of a crime: repeating the crime replaces the earlier one.
struct CrimeIdentity {
    template <class T> static int Of(const T* object) {
        return static_cast<int>(reinterpret_cast<std::uintptr_t>(dynamic_cast<const void*>(object)) >> 4);
    }
    static int Of(Vector3 position) {
        const auto hash = [](float value) { return value == 0 ? 0 : std::bit_cast<std::int32_t>(value); };
        return hash(position.x) ^ (hash(position.y) << 2) ^ (hash(position.z) >> 2);
    }
};

}  // namespace game
