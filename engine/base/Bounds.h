#pragma once
#include "engine/base/Vector.h"

namespace engine {

/// A box along the world's axes.
struct Bounds {
    Vector3 Min{0}, Max{0};

    Vector3 Centre() const { return (Min + Max) * 0.5f; }
    Vector3 Size() const { return Max - Min; }
    bool Contains(Vector3 p) const {
        return p.x >= Min.x && p.y >= Min.y && p.z >= Min.z && p.x <= Max.x && p.y <= Max.y && p.z <= Max.z;
    }
};

}  // namespace engine
