#pragma once
#include <vector>

#include "engine/container/Implements.h"
#include "engine/loop/Task.h"
#include "game/world/navigation/NavigationWaypointStorage.h"

namespace game {

class INavigationPathFactory {
public:
    virtual ~INavigationPathFactory() = default;
    /// From start to end, including both; empty: there is no route. An error if four searches are already running.
    virtual Task<std::vector<NavigationWaypointNode>> CalculatePathAsync(NavigationWaypointNode startNode,
                                                                         NavigationWaypointNode endNode) = 0;
};

/// The search itself, on plain values. Distances are measured along the axes.
class NavigationPathFindingJob {
public:
    NavigationPathFindingJob();
    std::vector<NavigationWaypointNode> Execute(const NavigationWaypointGraph& graph,
                                                const NavigationWaypointNode& startNode,
                                                const NavigationWaypointNode& endNode);

private:
    struct PathNode {
        int Waypoint;
        int Parent = -1;
        float MovementCost = 0, EstimatedDistance = 0;
    };
    // Reused by each search.
    std::vector<PathNode> _nodes;
    std::vector<std::size_t> _unvisited;
    std::vector<bool> _visited;
};

class NavigationPathFactory final : public Implements<INavigationPathFactory> {
public:
    static constexpr int MaxParallelJobCount = 4;

    explicit NavigationPathFactory(INavigationWaypointStorage* waypointStorage);
    Task<std::vector<NavigationWaypointNode>> CalculatePathAsync(NavigationWaypointNode startNode,
                                                                 NavigationWaypointNode endNode) override;

private:
    INavigationWaypointStorage& _waypointStorage;
    int _runningJobCount = 0;
    std::vector<std::shared_ptr<NavigationPathFindingJob>> _free;
};

}  // namespace game
