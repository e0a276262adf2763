#pragma once
#include <span>
#include <vector>

#include "engine/base/Type.h"
#include "engine/base/Vector.h"
#include "game/city/traffic/roads/RoadContext.h"

namespace game {
using namespace engine;

/// A path across a crossing, from a lane of one road to a lane of another.
struct LaneConnection {
    LaneConnection() = default;
    /// Joins the ends nearest to the control point.
    LaneConnection(std::span<const Road> roads, int outRoad, int inRoad, int outLane, int inLane,
                   Vector3 perpendicularPoint);

    int outRoadIndex = 0;  // the road it comes from
    bool outRoadFirstPointConnected = false;
    int outLaneIndex = 0;
    int inRoadIndex = 0;  // the road it leads to
    bool inRoadFirstPointConnected = false;
    int inLaneIndex = 0;
    Vector3 perpendicularPoint{0};  // bends the path between them
    float distance = 0;             // m
    bool isActive = false;

    const Road& OutRoad() const { return *_outRoad; }
    const Road& InRoad() const { return *_inRoad; }
    RoadContext InLane() const { return {_inRoad, inRoadFirstPointConnected, inLaneIndex}; }
    void CachePositions(std::span<const Road> roads);  // call it before the others
    Vector3 GetPositionOnConnection(float share) const;
    Vector3 GetInDirection() const { return -_inRoad->GetCapDirection(inRoadFirstPointConnected); }    // of travel
    Vector3 GetOutDirection() const { return _outRoad->GetCapDirection(outRoadFirstPointConnected); }  // of travel

private:
    const Road* _outRoad = nullptr;
    const Road* _inRoad = nullptr;
    Vector3 _outPosition{0};
    Vector3 _inPosition{0};

    DESCRIBED(LaneConnection)
};

/// The end of a road at a crossing.
struct RoadData {
    int roadIndex = 0;
    bool firstPointConnected = false;
    bool operator==(const RoadData&) const = default;

    DESCRIBED(RoadData)
};
struct Intersection {
    float SqrRadius() const { return radius * radius; }
    int ConnectedRoadCount() const { return static_cast<int>(connectedRoads.size()); }

    std::vector<RoadData> connectedRoads;
    Vector3 position{0};
    std::vector<LaneConnection> connections;
    float radius = 20;

    DESCRIBED(Intersection)
};

}  // namespace game
