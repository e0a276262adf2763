/*
 * Registers a scene's roads with the service and prepares them for use. OnCreated() notes which
 * crossing lies at each end of a road and fills the caches of connections and roads;
 * GetOutIntersection() then needs just a lookup. OnDestroyed() withdraws the roads again.
 */
#include "game/city/traffic/roads/RoadSystem.h"

#include "game/city/traffic/roads/RoadContext.h"

namespace game {

DESCRIBE(RoadSystem, roads, intersections)

void RoadSystem::Construct(IRoadsSystemService* roadsSystemService) {
    _roadsSystemService = roadsSystemService;
    _roadsSystemService->ActivateRoads(this);
}

void RoadSystem::OnCreated() {
    _intersectionsOf.assign(roads.size(), {});
    for (Intersection& intersection : intersections) {
        for (const RoadData& end : intersection.connectedRoads) {
            // If two crossings name the same end, the later one is kept.
            _intersectionsOf.at(static_cast<std::size_t>(end.roadIndex))[end.firstPointConnected ? 0 : 1] =
                &intersection;
        }
        // This works before the roads are initialized, as the ends of lanes are found by point
        // index and not by distance.
        for (LaneConnection& connection : intersection.connections) {
            connection.CachePositions(roads);
        }
    }
    for (Road& road : roads) {
        road.Initialize();
    }
}

void RoadSystem::OnDestroyed() {
    if (_roadsSystemService) {
        _roadsSystemService->DeactivateRoads(this);
    }
}

const Intersection* RoadSystem::GetOutIntersection(const RoadContext& currentRoad) const {
    // The index comes from the address, so the context must point at an element of this list, not
    // at a copy of a road.
    std::ptrdiff_t index = currentRoad.Road - roads.data();
    if (!currentRoad.Road || index < 0 || index >= static_cast<std::ptrdiff_t>(_intersectionsOf.size())) {
        return nullptr;
    }
    return _intersectionsOf[static_cast<std::size_t>(index)][currentRoad.ForwardDirection ? 1 : 0];
}

}  // namespace game
