/*
 * Flattens the linked waypoint components into a graph of plain nodes and indices that can be read
 * without the scene. SetNavigationWaypoints builds the new graph separately and puts it in place
 * only when it is complete, so whoever holds the previous one keeps it unchanged.
 */
#include "game/world/navigation/NavigationWaypointStorage.h"

#include <unordered_set>

#include "engine/base/Log.h"
#include "game/common/Binding.h"
#include "game/world/navigation/NavigationWaypoint.h"

namespace game {

BINDING(NavigationWaypointStorage) { builder.BindInterfacesTo<NavigationWaypointStorage>(); }

void NavigationWaypointStorage::SetNavigationWaypoints(std::span<NavigationWaypoint* const> waypoints) {
    _waypoints.clear();
    auto graph = std::make_shared<NavigationWaypointGraph>();
    graph->Nodes.reserve(waypoints.size());
    graph->LinksOf.resize(waypoints.size());
    // Waypoints are numbered in order of discovery: each one, followed by its new neighbours.
    const auto indexOf = [&](const NavigationWaypoint* waypoint) {
        // The size is taken before the node is added, so the index is also the node's position in
        // Nodes.
        const auto [entry, isNew] = _waypoints.try_emplace(waypoint, static_cast<int>(graph->Nodes.size()));
        if (isNew) graph->Nodes.push_back({waypoint->Position(), entry->second});
        return entry->second;
    };
    // Neighbours outside this set get no number, so Nodes cannot outgrow LinksOf, which is sized
    // by the list.
    const std::unordered_set<const NavigationWaypoint*> all(waypoints.begin(), waypoints.end());
    for (const NavigationWaypoint* waypoint : waypoints) {
        const auto index = static_cast<std::size_t>(indexOf(waypoint));
        const std::size_t first = graph->Neighbours.size();
        for (const Ref<NavigationWaypoint>& neighbour : waypoint->neighbours) {
            if (all.contains(neighbour.Get())) {
                graph->Neighbours.push_back(indexOf(neighbour.Get()));
            } else {
                Log::Error("A waypoint's neighbour is not among the scene's waypoints");
            }
        }
        // Stored by index, not by turn: for the list A, B, C with A linked to C, A gets 0, C gets
        // 1 and B gets 2.
        graph->LinksOf[index] = {first, graph->Neighbours.size() - first};
    }
    _nodes = std::move(graph);
}

const NavigationWaypointNode* NavigationWaypointStorage::TryGetNode(int index) const {
    const std::vector<NavigationWaypointNode>& nodes = _nodes->Nodes;
    return index >= 0 && index < static_cast<int>(nodes.size()) ? &nodes[static_cast<std::size_t>(index)] : nullptr;
}
const NavigationWaypointNode* NavigationWaypointStorage::TryGetNode(const NavigationWaypoint* waypoint) const {
    const auto found = _waypoints.find(waypoint);
    return found == _waypoints.end() ? nullptr : TryGetNode(found->second);
}

void NavigationWaypointStorage::Dispose() {
    _waypoints.clear();
    // An empty graph rather than null, as TryGetNode dereferences _nodes without a check.
    _nodes = std::make_shared<const NavigationWaypointGraph>();
}

}  // namespace game
