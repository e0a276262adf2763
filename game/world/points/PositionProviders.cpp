/*
 * Finds the listed object nearest to an anchor and returns its position plus a fixed offset,
 * scanning the list anew on each call.
 */
#include "game/world/points/PositionProviders.h"

#include <limits>

namespace game {

Vector3 PointOfInterestClosestPositionProvider::Position() const {
    Vector3 anchor = _anchorTransform->Position();
    Vector3 closest{0};
    float best = std::numeric_limits<float>::max();
    for (const SceneObject* point : _points) {
        Vector3 position = point->GetTransform().Position();
        Vector3 way = position - anchor;
        float distance = way.x * way.x + way.y * way.y + way.z * way.z;
        if (distance < best) {
            closest = position;
            best = distance;
        }
    }
    // With an empty list closest is still zero, so the result is the offset alone.
    return closest + _indicatorOffset;
}

}  // namespace game
