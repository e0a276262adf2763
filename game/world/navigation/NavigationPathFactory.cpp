#include "game/world/navigation/NavigationPathFactory.h"

#include <algorithm>
#include <cmath>

#include "engine/base/Errors.h"
#include "engine/base/Format.h"
#include "engine/base/Subscription.h"
#include "engine/loop/Jobs.h"
#include "game/common/AssertUtils.h"
#include "game/common/Binding.h"

namespace game {

BINDING(NavigationPathFactory) { builder.BindInterfacesTo<NavigationPathFactory>(); }

namespace {

float HeuristicDistance(Vector2 a, Vector2 b) { return std::abs(a.x - b.x) + std::abs(a.y - b.y); }

}  // namespace

NavigationPathFindingJob::NavigationPathFindingJob() {
    constexpr std::size_t Usual = 128;  // waypoints that a search visits
    _nodes.reserve(Usual);
    _unvisited.reserve(Usual);
    _visited.reserve(Usual);
}

// Searches from the end, so that the parents lead forwards. The estimate is also measured to the end, where the search
// started: waypoints near the end are visited first.
std::vector<NavigationWaypointNode> NavigationPathFindingJob::Execute(const NavigationWaypointGraph& graph,
                                                                      const NavigationWaypointNode& startNode,
                                                                      const NavigationWaypointNode& endNode) {
    std::vector<NavigationWaypointNode> result;
    _nodes.assign(1, {endNode.Index});
    _unvisited.assign(1, 0);
    _visited.assign(graph.Nodes.size(), false);
    const auto nodeOf = [&](int index) -> const NavigationWaypointNode& {
        return graph.Nodes[static_cast<std::size_t>(index)];
    };
    while (!_unvisited.empty()) {
        std::size_t best = 0;
        const auto costOf = [&](std::size_t i) {
            return _nodes[_unvisited[i]].MovementCost + _nodes[_unvisited[i]].EstimatedDistance;
        };
        for (std::size_t i = 1; i < _unvisited.size(); ++i)
            if (costOf(i) < costOf(best)) best = i;
        const std::size_t current = _unvisited[best];
        _unvisited[best] = _unvisited.back();
        _unvisited.pop_back();
        const NavigationWaypointNode& at = nodeOf(_nodes[current].Waypoint);
        _visited[static_cast<std::size_t>(at.Index)] = true;
        if (at == startNode) {
            for (int i = static_cast<int>(current); i >= 0; i = _nodes[static_cast<std::size_t>(i)].Parent)
                result.push_back(nodeOf(_nodes[static_cast<std::size_t>(i)].Waypoint));
            break;
        }
        for (int neighbour : graph.NeighboursOf(at.Index)) {
            if (_visited[static_cast<std::size_t>(neighbour)]) continue;
            const NavigationWaypointNode& next = nodeOf(neighbour);
            const auto known = std::find_if(_unvisited.begin(), _unvisited.end(),
                                            [&](std::size_t i) { return _nodes[i].Waypoint == neighbour; });
            const bool isNew = known == _unvisited.end();
            const std::size_t record = isNew ? _nodes.size() : *known;
            if (isNew) {
                _nodes.push_back({neighbour});
                _unvisited.push_back(record);
            }
            const float cost = _nodes[current].MovementCost + HeuristicDistance(at.Position, next.Position);
            if (!isNew && cost >= _nodes[record].MovementCost) continue;
            _nodes[record] = {neighbour, static_cast<int>(current), cost,
                              HeuristicDistance(next.Position, endNode.Position)};
        }
    }
    return result;
}

NavigationPathFactory::NavigationPathFactory(INavigationWaypointStorage* waypointStorage)
    : _waypointStorage(AssertUtils::NotNull(waypointStorage, "waypointStorage")) {
    for (int i = 0; i < MaxParallelJobCount; ++i) _free.push_back(std::make_shared<NavigationPathFindingJob>());
}

Task<std::vector<NavigationWaypointNode>> NavigationPathFactory::CalculatePathAsync(NavigationWaypointNode startNode,
                                                                                    NavigationWaypointNode endNode) {
    if (_runningJobCount >= MaxParallelJobCount) {
        throw InvalidOperationError(
            Format("Trying to start more jobs in parallel that allowed ({0}). Memory leak!", MaxParallelJobCount));
    }
    ++_runningJobCount;
    const Subscription running([this] { --_runningJobCount; });  // however it ends
    // The nodes are shared, and may be replaced while this runs.
    const auto count = static_cast<int>(_waypointStorage.Nodes()->Nodes.size());
    if (startNode.Index >= count || endNode.Index >= count) co_return std::vector<NavigationWaypointNode>{};
    // If the caller disappears, the search continues, but never returns here.
    if (_free.empty()) _free.push_back(std::make_shared<NavigationPathFindingJob>());
    const std::shared_ptr<NavigationPathFindingJob> job = std::move(_free.back());
    _free.pop_back();
    const Job search([nodes = _waypointStorage.Nodes(), job, startNode, endNode] {
        return job->Execute(*nodes, startNode, endNode);
    });
    std::vector<NavigationWaypointNode> path = co_await search.Await();
    _free.push_back(job);
    co_return path;
}

}  // namespace game
