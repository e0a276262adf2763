/*
 * Plain data: an impact's force, point and direction, zero until set.
 */
#pragma once
#include "engine/base/Vector.h"

namespace game {
using namespace engine;

struct ImpactData {
    Vector3 ImpactForce{0};
    Vector3 ImpactPoint{0};
    Vector3 ImpactDirection{0};
};

}  // namespace game
