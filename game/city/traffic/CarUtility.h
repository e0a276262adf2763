#pragma once
#include "engine/base/Quaternion.h"
#include "engine/base/Vector.h"

namespace game {
using namespace engine;

class ICarAI;
class IVehicle;

struct CarUtility {
    /// There at once, and standing still.
    static void TeleportTo(IVehicle& car, Vector3 position, Quaternion rotation);
    static void TeleportTo(ICarAI& car, Vector3 position, Quaternion rotation);
    /// Whether a car that stood there would be in the picture, and not behind a house.
    static bool IsInPicture(Vector3 position, Vector3 forward);
};

}  // namespace game
