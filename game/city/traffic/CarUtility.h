#pragma once
#include <utility>

#include "engine/base/Quaternion.h"
#include "engine/base/Vector.h"

namespace game {
using namespace engine;

class ICarAI;

struct CarUtility {
    /// There at once, and standing still.
    static void TeleportTo(ICarAI& car, Vector3 position, Quaternion rotation);
    /// Whether a car that stood there would be in the picture, and not behind a house.
    static bool IsInPicture(Vector3 position, Vector3 forward);

    /// As long as one is there nothing is in the picture: a window covers it.
    class Covered {
    public:
        explicit Covered(bool isCovered) : _before(std::exchange(s_isCovered, isCovered)) {}
        ~Covered() { s_isCovered = _before; }

    private:
        bool _before;
    };

private:
    inline static bool s_isCovered = false;
};

}  // namespace game
