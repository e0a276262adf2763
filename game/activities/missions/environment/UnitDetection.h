#pragma once

namespace engine {
class Collider;
}

namespace game {
using namespace engine;

class IUnit;

/// Finds the unit whose body a volume has met; nullptr: nobody's.
struct UnitDetection {
    static IUnit* Find(const Collider& collider);        // by the whole body or by a limb
    static IUnit* FindByLimb(const Collider& collider);  // a ragdoll's, too
    static IUnit* FindPlayer(const Collider& collider);  // by his whole body only
};

}  // namespace game
