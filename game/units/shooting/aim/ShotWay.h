#pragma once
#include <optional>

#include "engine/physics/Physics.h"

namespace engine {
class Transform;
}

namespace game {
using namespace engine;

class IUnit;

struct ShotWay {
    /// What lies between the two places and is no part of the shooter.
    static std::optional<RayHit> FirstHit(Vector3 from, Vector3 to, int hitLayers, const Transform& shooter);
    /// Whether the shooter would hit a thing instead of his target at that place. One sees a head over the bonnet of a
    /// car, but shoots at the chest behind it; or past a lamp, but the gun is beside the eye.
    static bool IsBlocked(const IUnit& shooter, const IUnit& target, Vector3 point);
};

}  // namespace game
