/*
 * A ball in space; points exactly on its surface count as inside.
 */
#pragma once
#include "engine/base/Geometry.h"

namespace game {
using namespace engine;

struct Sphere {
    Vector3 Center{0};
    float Radius = 0;
    bool Contains(Vector3 point) const { return Distance(Center, point) <= Radius; }
};

}  // namespace game
