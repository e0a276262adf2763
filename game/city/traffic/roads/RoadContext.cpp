/*
 * Translates a driver's view of a lane into the road's own terms, where points and distances start
 * at the first point. Going backward, indexes and distances are therefore mirrored before or after
 * asking the road. Without a road, each method returns a fixed value instead.
 */
#include "game/city/traffic/roads/RoadContext.h"

namespace game {

// A forward driver enters at the first point, a backward one at the last, so the direction also
// names the end.
Vector3 RoadContext::GetInPosition() const {
    return Road ? Road->GetInPosition(ForwardDirection, CurrentLane) : Vector3{0};
}
Vector3 RoadContext::GetOutPosition() const {
    return Road ? Road->GetOutPosition(!ForwardDirection, CurrentLane) : Vector3{0};
}
Vector3 RoadContext::GetPointOnLane(int pointIndex) const {
    if (!Road) {
        return Vector3{0};
    }
    // Going backward on four points, index 0 becomes 3.
    int index = ForwardDirection ? pointIndex : static_cast<int>(Road->points.size()) - 1 - pointIndex;
    return Road->GetPointOnLane(ForwardDirection, CurrentLane, index);
}
Vector3 RoadContext::GetPointOnLane(float distance) const {
    if (!Road) {
        return Vector3{0};
    }
    return Road->GetPointOnLane(ForwardDirection, CurrentLane, ForwardDirection ? distance : Road->distance - distance);
}
// The index is passed on as it is, because Road::GetDirection() already counts in the direction of
// travel; mirroring it here would undo that.
Vector3 RoadContext::GetPointDirection(int pointIndex) const {
    return Road ? Road->GetDirection(ForwardDirection, pointIndex) : Vector3{0, 0, 1};
}
Vector3 RoadContext::GetOutDirection() const {
    return GetPointDirection(Road ? static_cast<int>(Road->points.size()) - 1 : 0);
}
Vector3 RoadContext::GetClosestPointOnLane(Vector3 point, int laneIndex) const {
    return Road ? Road->GetClosestPositionOnLane(ForwardDirection, point, laneIndex < 0 ? CurrentLane : laneIndex)
                : Vector3{0};
}
float RoadContext::GetClosestDistance(Vector3 point) const {
    if (!Road) {
        return 0;
    }
    float fromFirst = Road->GetClosestDistance(point);
    // On a road of 40 m, 30 m from the first point is 10 m for a backward driver.
    return ForwardDirection ? fromFirst : Road->distance - fromFirst;
}

}  // namespace game
