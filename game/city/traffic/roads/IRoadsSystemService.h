#pragma once
#include <functional>
#include <span>
#include <vector>

#include "engine/base/Vector.h"
#include "game/city/traffic/roads/Intersection.h"
#include "game/city/traffic/roads/Road.h"
#include "game/city/traffic/roads/RoadContext.h"

namespace game {
using namespace engine;

class IVehicle;

class IRoadSystem {
public:
    virtual ~IRoadSystem() = default;
    virtual std::span<const Road> Roads() const = 0;
    virtual std::span<const Intersection> Intersections() const = 0;
    virtual const Intersection* GetOutIntersection(const RoadContext& currentRoad) const = 0;  // nullptr: a dead end
};

/// The roads of the current scene. If there are none, nothing is found.
class IRoadsSystemService {
public:
    virtual ~IRoadsSystemService() = default;
    virtual std::span<const Intersection> Intersections() const = 0;
    virtual void ActivateRoads(IRoadSystem* roadSystem) = 0;
    virtual void DeactivateRoads(IRoadSystem* roadSystem) = 0;  // when its scene is unloaded
    virtual const Road* GetRoad(int index) const = 0;
    /// One of the roads leading on from here, chosen at random in each call; nullptr: a dead end.
    virtual const LaneConnection* GetConnectionToNextRoad(const RoadContext& currentRoad) = 0;
    virtual RoadContext GetCloseRoadAndLane(Vector3 point) const = 0;
    /// On the road passing this point, a lane leading roughly in that direction. No road: there is no such lane.
    virtual RoadContext GetLaneAt(Vector3 point, Vector3 heading) const = 0;
    /// The nearest end of a road accepted by the predicate; nullptr: none.
    virtual const Road* TryGetCloseRoad(Vector3 point, bool& firstPoint,
                                        const std::function<bool(const Road&)>& predicate = {}) const = 0;
    virtual RoadContext GetRandomRoadAndLane() const = 0;
    virtual RoadContext GetFarRoadAndLane(Vector3 point) const = 0;
};

class ISearchRoadObjectsService {
public:
    virtual ~ISearchRoadObjectsService() = default;
    virtual const Intersection* GetNearestToPlayerIntersection(int minConnectedRoads) const = 0;  // nullptr: none
    virtual const Intersection* GetForwardForCarIntersection(IVehicle* vehicle, float minDistance, float maxDistance,
                                                             int minConnectedRoads) const = 0;
    virtual std::vector<RoadContext> SortAndGetRoads(const Intersection& intersection) const = 0;
};

}  // namespace game
