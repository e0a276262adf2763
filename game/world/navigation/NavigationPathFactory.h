#pragma once
#include <vector>

#include "engine/container/Implements.h"
#include "engine/loop/Task.h"
#include "game/world/navigation/NavigationWaypointStorage.h"

namespace game {

class INavigationPathFactory {
public:
    virtual ~INavigationPathFactory() = default;
    /// From start to end, both included; empty: there is no way. An error when four searches run already.
    virtual Task<std::vector<NavigationWaypointNode>> CalculatePathAsync(NavigationWaypointNode startNode,
                                                                         NavigationWaypointNode endNode) = 0;
};

/// The search itself, on plain values. Distances are those of a walk along the axes.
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
    // Kept from search to search.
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
