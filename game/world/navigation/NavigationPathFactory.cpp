#include "game/world/navigation/NavigationPathFactory.h"

#include <algorithm>
#include <cmath>

#include "engine/base/Errors.h"
#include "engine/base/Format.h"
#include "engine/loop/Jobs.h"
#include "game/common/AssertUtils.h"
#include "game/common/Binding.h"

namespace game {

BINDING(NavigationPathFactory) { builder.BindInterfacesTo<NavigationPathFactory>(); }

namespace {

struct PathNode {
    int Waypoint;
    int Parent = -1;
    float MovementCost = 0, EstimatedDistance = 0;
};

float HeuristicDistance(Vector2 a, Vector2 b) { return std::abs(a.x - b.x) + std::abs(a.y - b.y); }

}  // namespace

// It searches from the end, so that the parents lead forwards. The estimate is measured to the end too, where it began:
// what lies near the end is looked at first.
std::vector<NavigationWaypointNode> NavigationPathFindingJob::Execute(
    const std::vector<NavigationWaypointNode>& waypointNodes, const NavigationWaypointNode& startNode,
    const NavigationWaypointNode& endNode) {
    std::vector<NavigationWaypointNode> result;
    std::vector<PathNode> nodes{{endNode.Index}};
    std::vector<std::size_t> unvisited{0};
    std::vector<bool> visited(waypointNodes.size());
    while (!unvisited.empty()) {
        std::size_t best = 0;
        const auto costOf = [&](std::size_t i) {
            return nodes[unvisited[i]].MovementCost + nodes[unvisited[i]].EstimatedDistance;
        };
        for (std::size_t i = 1; i < unvisited.size(); ++i)
            if (costOf(i) < costOf(best)) best = i;
        const std::size_t current = unvisited[best];
        unvisited[best] = unvisited.back();
        unvisited.pop_back();
        const NavigationWaypointNode& at = waypointNodes[static_cast<std::size_t>(nodes[current].Waypoint)];
        visited[static_cast<std::size_t>(at.Index)] = true;
        if (at.Index == startNode.Index) {
            for (int i = static_cast<int>(current); i >= 0; i = nodes[static_cast<std::size_t>(i)].Parent)
                result.push_back(waypointNodes[static_cast<std::size_t>(nodes[static_cast<std::size_t>(i)].Waypoint)]);
            break;
        }
        for (int neighbour : at.NeighbourIndices) {
            if (visited[static_cast<std::size_t>(neighbour)]) continue;
            const NavigationWaypointNode& next = waypointNodes[static_cast<std::size_t>(neighbour)];
            const auto known = std::find_if(unvisited.begin(), unvisited.end(),
                                            [&](std::size_t i) { return nodes[i].Waypoint == neighbour; });
            const bool isNew = known == unvisited.end();
            const std::size_t record = isNew ? nodes.size() : *known;
            if (isNew) {
                nodes.push_back({neighbour});
                unvisited.push_back(record);
            }
            const float cost = nodes[current].MovementCost + HeuristicDistance(at.Position, next.Position);
            if (!isNew && cost >= nodes[record].MovementCost) continue;
            nodes[record] = {neighbour, static_cast<int>(current), cost,
                             HeuristicDistance(next.Position, endNode.Position)};
        }
    }
    return result;
}

NavigationPathFactory::NavigationPathFactory(INavigationWaypointStorage* waypointStorage)
    : _waypointStorage(AssertUtils::NotNull(waypointStorage, "waypointStorage")) {}

Task<std::vector<NavigationWaypointNode>> NavigationPathFactory::CalculatePathAsync(NavigationWaypointNode startNode,
                                                                                    NavigationWaypointNode endNode) {
    if (_runningJobCount >= MaxParallelJobCount) {
        throw InvalidOperationError(
            Format("Trying to start more jobs in parallel that allowed ({0}). Memory leak!", MaxParallelJobCount));
    }
    struct Running {  // counted until the search ends, however it does
        explicit Running(int& count) : Count(count) { ++Count; }
        ~Running() { --Count; }
        int& Count;
    } running(_runningJobCount);
    // The nodes are shared: others may take their place while this runs.
    const auto count = static_cast<int>(_waypointStorage.Nodes()->size());
    if (startNode.Index >= count || endNode.Index >= count) co_return std::vector<NavigationWaypointNode>{};
    const Job search([nodes = _waypointStorage.Nodes(), startNode, endNode] {
        return NavigationPathFindingJob::Execute(*nodes, startNode, endNode);
    });
    co_return co_await search.Await();
}

}  // namespace game
