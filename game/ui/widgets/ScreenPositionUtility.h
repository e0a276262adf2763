#pragma once
#include <cmath>

#include "engine/base/Vector.h"

namespace game {
using namespace engine;

struct ScreenPositionUtility {
    /// Where the line from the middle to that place leaves the screen, and its direction in radians. The bounds are
    /// half of the screen. If z is below 0, the place is behind the camera and appears on the other side.
    static Vector2 GetOffScreenPosition(Vector2 screenBounds, Vector3 screenPosition, float& angle) {
        const Vector2 way = Vector2(screenPosition) * (screenPosition.z < 0 ? -1.0f : 1.0f);
        angle = std::atan2(way.y, way.x);
        const float slope = std::tan(angle);
        Vector2 edge{way.x > 0 ? screenBounds.x : -screenBounds.x, 0};
        edge.y = slope * edge.x;
        if (std::abs(edge.y) > screenBounds.y) {
            edge.y = std::copysign(screenBounds.y, edge.y);
            edge.x = edge.y / slope;
        }
        return edge;
    }
};

}  // namespace game
