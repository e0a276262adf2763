#pragma once
#include <optional>

#include "engine/physics/Physics.h"

namespace engine {
class Transform;
}

namespace game {
using namespace engine;

struct ShotWay {
    /// What lies between the two places and is no part of the shooter.
    static std::optional<RayHit> FirstHit(Vector3 from, Vector3 to, int hitLayers, const Transform& shooter);
};

}  // namespace game
