#pragma once

namespace engine {
class Collider;
}

namespace game {
using namespace engine;

class IUnit;

/// Finds the unit whose body has touched a trigger; nullptr: nobody's.
struct UnitDetection {
    static IUnit* Find(const Collider& collider);        // by its body or by a limb
    static IUnit* FindByLimb(const Collider& collider);  // even a ragdoll's
    static IUnit* FindPlayer(const Collider& collider);  // only by his body, not by a limb
};

}  // namespace game
