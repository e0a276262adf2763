#pragma once

namespace engine {
class Collider;
}

namespace game {
using namespace engine;

class IUnit;

/// Finds the unit that a collider belongs to; nullptr if there is none.
struct UnitDetection {
    static IUnit* Find(const Collider& collider);        // by the whole body or by a limb
    static IUnit* FindByLimb(const Collider& collider);  // also by a ragdoll's limb
    static IUnit* FindPlayer(const Collider& collider);  // by his whole body only
};

}  // namespace game
