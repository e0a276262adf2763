#include "game/world/navigation/NavigationWaypointStorage.h"

#include <algorithm>

#include "engine/base/Log.h"
#include "game/common/Binding.h"
#include "game/world/navigation/NavigationWaypoint.h"

namespace game {

BINDING(NavigationWaypointStorage) { builder.BindInterfacesTo<NavigationWaypointStorage>(); }

void NavigationWaypointStorage::SetNavigationWaypoints(std::span<NavigationWaypoint* const> waypoints) {
    _waypoints.clear();
    auto nodes = std::make_shared<std::vector<NavigationWaypointNode>>();
    nodes->reserve(waypoints.size());
    // They are numbered as they are met: a waypoint, then those of its neighbours that are new.
    const auto indexOf = [&](const NavigationWaypoint* waypoint) {
        const auto [entry, isNew] = _waypoints.try_emplace(waypoint, static_cast<int>(nodes->size()));
        if (isNew) nodes->push_back({waypoint->Position(), {}, entry->second});
        return entry->second;
    };
    for (const NavigationWaypoint* waypoint : waypoints) {
        const auto index = static_cast<std::size_t>(indexOf(waypoint));
        std::vector<int> neighbours;
        for (const Ref<NavigationWaypoint>& neighbour : waypoint->neighbours) {
            if (std::find(waypoints.begin(), waypoints.end(), neighbour.Get()) == waypoints.end()) {
                Log::Error("A waypoint's neighbour is not among the scene's waypoints");
                continue;
            }
            neighbours.push_back(indexOf(neighbour.Get()));
        }
        (*nodes)[index].NeighbourIndices = std::move(neighbours);
    }
    _nodes = std::move(nodes);
}

const NavigationWaypointNode* NavigationWaypointStorage::TryGetNode(int index) const {
    return index >= 0 && index < static_cast<int>(_nodes->size()) ? &(*_nodes)[static_cast<std::size_t>(index)]
                                                                  : nullptr;
}
const NavigationWaypointNode* NavigationWaypointStorage::TryGetNode(const NavigationWaypoint* waypoint) const {
    const auto found = _waypoints.find(waypoint);
    return found == _waypoints.end() ? nullptr : TryGetNode(found->second);
}

void NavigationWaypointStorage::Dispose() {
    _waypoints.clear();
    _nodes = std::make_shared<const std::vector<NavigationWaypointNode>>();
}

}  // namespace game
