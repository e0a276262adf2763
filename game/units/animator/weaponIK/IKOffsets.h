#pragma once
#include "engine/base/Type.h"
#include "engine/base/Vector.h"

namespace game {
using namespace engine;

/// In degrees, vertical first, then horizontal.
struct IKOffsetSpine {
    Vector2 spine{0};
    Vector2 head{0};

    DESCRIBED(IKOffsetSpine)
};

struct IKOffsetTransform {
    Vector3 position{0};     // from the animated place, in its axes
    Vector3 eulerAngles{0};  // degrees

    DESCRIBED(IKOffsetTransform)
};

}  // namespace game
