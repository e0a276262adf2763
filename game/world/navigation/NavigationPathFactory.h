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
struct NavigationPathFindingJob {
    static std::vector<NavigationWaypointNode> Execute(const std::vector<NavigationWaypointNode>& waypointNodes,
                                                       const NavigationWaypointNode& startNode,
                                                       const NavigationWaypointNode& endNode);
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
};

}  // namespace game
