#pragma once
#include "engine/base/Type.h"
#include "engine/base/Vector.h"

namespace game {
using namespace engine;

struct UnitEnergyConfig {
    /// 0 to 1. Stopping below x makes the energy unavailable until it has refilled to y.
    Vector2 energyInactivityRange{0};
    float restoreEnergyBaseSpeed = 0;      // per second
    float restoreEnergyInactiveSpeed = 0;  // per second, after exhaustion
    float spendEnergySpeed = 0;            // per second

    DESCRIBED(UnitEnergyConfig)
};

}  // namespace game
