/*
 * Works out the curve followed across a crossing. The constructor picks which end of each road is
 * joined, places the two ends of the curve and measures its length. CachePositions() finds those
 * ends again from the stored indexes and flags. GetPositionOnConnection() relies on the cached
 * ends, so they must be in place first.
 */
#include "game/city/traffic/roads/Intersection.h"

#include "engine/base/Geometry.h"

namespace game {

DESCRIBE(LaneConnection, outRoadIndex, outRoadFirstPointConnected, outLaneIndex, inRoadIndex, inRoadFirstPointConnected,
         inLaneIndex, perpendicularPoint, distance, isActive)
DESCRIBE(RoadData, roadIndex, firstPointConnected)
DESCRIBE(Intersection, connectedRoads, position, connections, radius)

LaneConnection::LaneConnection(std::span<const Road> roads, int outRoad, int inRoad, int outLane, int inLane,
                               Vector3 perpendicularPoint)
    : outRoadIndex(outRoad),
      outLaneIndex(outLane),
      inRoadIndex(inRoad),
      inLaneIndex(inLane),
      perpendicularPoint(perpendicularPoint),
      isActive(true) {
    auto isFirstNearer = [&](int index) {
        const Road& road = roads[static_cast<std::size_t>(index)];
        return SquaredLength(road.GetCapPosition(true) - perpendicularPoint) <
               SquaredLength(road.GetCapPosition(false) - perpendicularPoint);
    };
    // Both flags must be set before CachePositions(), which uses them to choose the ends.
    outRoadFirstPointConnected = isFirstNearer(outRoad);
    inRoadFirstPointConnected = isFirstNearer(inRoad);
    CachePositions(roads);
    constexpr int Steps = 20;
    Vector3 last = GetPositionOnConnection(0);
    // The length is the sum of 20 straight pieces, so on a bend it comes out slightly short.
    for (int i = 1; i <= Steps; ++i) {
        Vector3 next = GetPositionOnConnection(static_cast<float>(i) / Steps);
        distance += Distance(last, next);
        last = next;
    }
}

void LaneConnection::CachePositions(std::span<const Road> roads) {
    // These point into the caller's storage: the roads must stay where they are for as long as the
    // connection is used.
    _outRoad = &roads[static_cast<std::size_t>(outRoadIndex)];
    _inRoad = &roads[static_cast<std::size_t>(inRoadIndex)];
    _outPosition = _outRoad->GetOutPosition(outRoadFirstPointConnected, outLaneIndex);
    _inPosition = _inRoad->GetInPosition(inRoadFirstPointConnected, inLaneIndex);
}

// A quadratic Bezier curve: 0 gives the out end, 1 the in end. At 0.5 the three weights are 0.25,
// 0.5 and 0.25.
Vector3 LaneConnection::GetPositionOnConnection(float share) const {
    float rest = 1 - share;
    return _outPosition * (rest * rest) + perpendicularPoint * (2 * rest * share) + _inPosition * (share * share);
}

}  // namespace game
