/*
 * Casts a ray straight down against the environment layer, leaving out triggers, and returns the
 * height of the hit, or nothing without one.
 */
#include "game/common/Ground.h"

#include "engine/physics/Physics.h"
#include "engine/scene/Layers.h"

namespace game {

std::optional<float> GroundAt(Vector3 place) {
    constexpr float Above = 1, Reach = 3;  // m
    RayHit ground;
    if (Physics::Raycast(place + Vector3{0, Above, 0}, {0, -1, 0}, Reach, MaskOf(Layer::Environment), {&ground, 1},
                         Triggers::Ignore) == 0) {
        return {};
    }
    return ground.Point.y;
}

}  // namespace game
