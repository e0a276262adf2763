/*
 * Holds a place together with an orientation, both zero until set.
 */
#pragma once
#include "engine/base/Type.h"
#include "engine/base/Vector.h"

namespace game {
using namespace engine;

struct PositionRotation {
    Vector3 Position{0};  // m
    Vector3 Rotation{0};  // degrees

    DESCRIBED(PositionRotation)
};

}  // namespace game
