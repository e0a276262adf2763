#pragma once
#include "engine/base/Quaternion.h"
#include "engine/base/Vector.h"

namespace game {
using namespace engine;

class ICarAI;

struct CarUtility {
    /// There at once, and standing still.
    static void TeleportTo(ICarAI& car, Vector3 position, Quaternion rotation);
};

}  // namespace game
