#pragma once
#include <optional>

#include "engine/physics/Physics.h"

namespace engine {
class Transform;
}

namespace game {
using namespace engine;

class IUnit;

struct ShotPath {
    /// The first thing between the two places that isn't part of the shooter.
    static std::optional<RayHit> FirstHit(Vector3 from, Vector3 to, int hitLayers, const Transform& shooter);
    /// Whether the shooter would hit something else instead of his target. He may see a head over a car's bonnet but
    /// shoot at the chest behind it, or see past a lamp post that is in the way of his gun.
    static bool IsBlocked(const IUnit& shooter, const IUnit& target, Vector3 point);
};

}  // namespace game
