#pragma once
#include <utility>
#include <vector>

#include "engine/base/Type.h"
#include "engine/base/Vector.h"

namespace game {
using namespace engine;

/// A corner of a road's middle line.
struct RoadPoint {
    Vector3 position{0};
    Vector3 direction{0};  // along the road, of length 1; calculated
    Vector3 right{0};      // to the right of it, of length 1; calculated
    float distance = 0;    // metres from the previous point; calculated
    bool hasForwardRoadSide = false;
    bool hasBackwardRoadSide = false;

    DESCRIBED(RoadPoint)
};

/// A road between two crossings, with lanes in both directions: forward from its first point to its last. Lane 0 is the
/// innermost; the one after the last is the roadside. Nothing changes it while the game is running.
struct Road {
    std::vector<RoadPoint> points;
    float distance = 0;      // m, total
    float centerOffset = 0;  // of the middle line, to the right of the points
    float laneWidth = 5;
    int forwardLanes = 1;
    int backwardLanes = 1;

    void Initialize();  // call this before finding places by distance
    int GetLanesCount(bool forward) const { return forward ? forwardLanes : backwardLanes; }
    int GetLaneInCount(bool inFirstPoint) const { return GetLanesCount(inFirstPoint); }  // lanes entering there
    int GetLaneOutCount(bool inFirstPoint) const { return GetLanesCount(!inFirstPoint); }
    Vector2 GetDistancesSegment(int pointIndex) const;  // of this point and the next, from the first point
    Vector3 GetCapPosition(bool inFirstPoint) const;    // the end itself
    Vector3 GetCapDirection(bool firstPoint) const;     // pointing out of the road
    Vector3 GetOutPosition(bool firstPoint, int laneIndex) const { return GetEnd(firstPoint, !firstPoint, laneIndex); }
    Vector3 GetInPosition(bool firstPoint, int laneIndex) const { return GetEnd(firstPoint, firstPoint, laneIndex); }
    Vector3 GetPointOnLane(bool forward, int laneIndex, int pointIndex) const;
    Vector3 GetPointOnLane(bool forward, int laneIndex, float distanceOnRoad) const;  // from the first point
    Vector3 GetRoadSidePosition(bool forward, int pointIndex) const;
    /// Direction of travel; points are counted in that order.
    Vector3 GetDirection(bool forward, int pointIndex) const;
    Vector3 GetClosestPositionOnLane(bool forward, Vector3 position, int laneIndex) const;
    RoadPoint GetClosestPointOnRoad(Vector3 position) const;
    float GetClosestDistance(Vector3 position) const;  // from the first point

    // For building it.
    int AddPoint(int index, Vector3 position);  // after that one, or before the first; returns the new index
    void MovePoint(int index, Vector3 position);
    void SetRoadSidesForPoint(int index, bool hasForwardRoadSide, bool hasBackwardRoadSide);
    int RemovePoint(int index);  // returns the one to select next
    void CalculateDistanceAndDirections();

private:
    Vector3 GetEnd(bool firstPoint, bool forward, int laneIndex) const;
    Vector3 ToLane(Vector3 right, bool forward, int laneIndex) const;
    std::pair<int, int> GetClosestIndexes(Vector3 position) const;  // two neighbouring points
    int LastIndex() const { return static_cast<int>(points.size()) - 1; }

    std::vector<float> _normalizedDistances;

    DESCRIBED(Road)
};

}  // namespace game
