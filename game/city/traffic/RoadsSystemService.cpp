#include "game/city/traffic/RoadsSystemService.h"

#include <limits>

#include "engine/base/Geometry.h"
#include "engine/base/Random.h"
#include "game/common/Binding.h"
#include "game/common/random/RandomUtility.h"

namespace game {

BINDING(RoadsSystemService) { builder.BindInterfacesTo<RoadsSystemService>(); }

std::span<const Road> RoadsSystemService::Roads() const {
    return _roadSystem == nullptr ? std::span<const Road>{} : _roadSystem->Roads();
}
std::span<const Intersection> RoadsSystemService::Intersections() const {
    return _roadSystem == nullptr ? std::span<const Intersection>{} : _roadSystem->Intersections();
}
void RoadsSystemService::DeactivateRoads(IRoadSystem* roadSystem) {
    if (_roadSystem == roadSystem) _roadSystem = nullptr;
}
const Road* RoadsSystemService::GetRoad(int index) const {
    return index >= 0 && index < static_cast<int>(Roads().size()) ? &Roads()[static_cast<std::size_t>(index)] : nullptr;
}

const LaneConnection* RoadsSystemService::GetConnectionToNextRoad(const RoadContext& currentRoad) {
    const Intersection* intersection = _roadSystem == nullptr ? nullptr : _roadSystem->GetOutIntersection(currentRoad);
    if (intersection == nullptr) return nullptr;
    _availableConnections.clear();
    for (const LaneConnection& connection : intersection->connections) {
        // If both ends of a road meet at the same crossing, only one direction leaves there.
        if (connection.isActive && &connection.OutRoad() == currentRoad.Road &&
            connection.outRoadFirstPointConnected != currentRoad.ForwardDirection &&
            connection.outLaneIndex == currentRoad.CurrentLane)
            _availableConnections.push_back(&connection);
    }
    return _availableConnections.empty() ? nullptr : RandomUtility::GetRandom(_availableConnections);
}

RoadContext RoadsSystemService::StartAt(const Road* road, bool isForward) {
    return {road, isForward, Random::Range(0, road->GetLanesCount(isForward))};
}

const Road* RoadsSystemService::TryGetCloseRoad(Vector3 point, bool& firstPoint,
                                                const std::function<bool(const Road&)>& predicate) const {
    const Road* closest = nullptr;
    firstPoint = false;
    float best = std::numeric_limits<float>::max();
    for (const Road& road : Roads()) {
        if (predicate && !predicate(road)) continue;
        for (bool isFirst : {true, false}) {
            const float distance = SquaredLength(road.GetCapPosition(isFirst) - point);
            if (distance >= best) continue;
            best = distance;
            closest = &road;
            firstPoint = isFirst;
        }
    }
    return closest;
}

// Ignores road ends without lanes leading in.
RoadContext RoadsSystemService::GetCloseRoadAndLane(Vector3 point) const {
    const Road* closest = nullptr;
    bool isForward = false;
    float best = std::numeric_limits<float>::max();
    for (const Road& road : Roads()) {
        for (bool isFirst : {true, false}) {
            const float distance = SquaredLength(road.GetCapPosition(isFirst) - point);
            if (distance >= best || road.GetLaneInCount(isFirst) == 0) continue;
            best = distance;
            closest = &road;
            isForward = isFirst;
        }
    }
    return closest == nullptr ? RoadContext{} : StartAt(closest, isForward);
}
RoadContext RoadsSystemService::GetLaneAt(Vector3 point, Vector3 heading) const {
    RoadContext lane;
    float best = std::numeric_limits<float>::max();
    for (const Road& road : Roads()) {
        const RoadPoint nearest = road.GetClosestPointOnRoad(point);
        const float distance = SquaredLength(nearest.position - point);
        const bool isForward = Dot(nearest.direction, heading) >= 0;
        if (distance >= best || road.GetLanesCount(isForward) == 0) continue;
        best = distance;
        lane = {&road, isForward, road.GetLanesCount(isForward) - 1};
    }
    return lane;
}
RoadContext RoadsSystemService::GetFarRoadAndLane(Vector3 point) const {
    const Road* farthest = nullptr;
    bool isForward = false;
    float best = -1;
    for (const Road& road : Roads()) {
        for (bool isFirst : {true, false}) {
            const float distance = SquaredLength(road.GetCapPosition(isFirst) - point);
            if (distance <= best || road.GetLaneInCount(isFirst) == 0) continue;
            best = distance;
            farthest = &road;
            isForward = isFirst;
        }
    }
    return farthest == nullptr ? RoadContext{} : StartAt(farthest, isForward);
}
RoadContext RoadsSystemService::GetRandomRoadAndLane() const {
    std::vector<const Road*> roads;
    for (const Road& road : Roads())
        if (road.forwardLanes > 0 || road.backwardLanes > 0) roads.push_back(&road);
    if (roads.empty()) return {};
    const Road* road = RandomUtility::GetRandom(roads);
    const bool isForward = road->backwardLanes <= 0 || (road->forwardLanes > 0 && Random::Value() > 0.5f);
    return StartAt(road, isForward);
}

}  // namespace game
