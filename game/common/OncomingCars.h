#pragma once
#include <optional>

#include "engine/base/Vector.h"

namespace engine {
class RigidBody;
}

namespace game {
using namespace engine;

/// Cars about to hit somebody on foot.
struct OncomingCars {
    /// The way out of theirs, with length 1. Nothing if none touches him as long as he stays where he is.
    static std::optional<Vector3> WayOut(Vector3 place);
    static std::optional<Vector3> WayOut(Vector3 place, const RigidBody& car);  // for this car alone
};

}  // namespace game
