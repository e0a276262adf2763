#pragma once
#include "engine/base/Type.h"
#include "engine/base/Vector.h"

namespace game {
using namespace engine;

/// Degrees, up and down first, then to the side.
struct IKOffsetSpine {
    Vector2 spine{0};
    Vector2 head{0};

    DESCRIBED(IKOffsetSpine)
};

struct IKOffsetTransform {
    Vector3 position{0};     // against the animated place, in its axes
    Vector3 eulerAngles{0};  // degrees

    DESCRIBED(IKOffsetTransform)
};

}  // namespace game
