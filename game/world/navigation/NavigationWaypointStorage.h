#pragma once
#include <memory>
#include <span>
#include <unordered_map>
#include <vector>

#include "engine/base/Vector.h"
#include "engine/container/EntryPoints.h"
#include "engine/container/Implements.h"

namespace game {
using namespace engine;

class NavigationWaypoint;

/// A waypoint as searches see it, also beside the main thread.
struct NavigationWaypointNode {
    Vector2 Position{0};
    std::vector<int> NeighbourIndices;
    int Index = 0;
    bool operator==(const NavigationWaypointNode& other) const { return Index == other.Index; }
};
using NavigationWaypointNodes = std::shared_ptr<const std::vector<NavigationWaypointNode>>;

class INavigationWaypointStorage {
public:
    virtual ~INavigationWaypointStorage() = default;
    virtual void SetNavigationWaypoints(
        std::span<NavigationWaypoint* const> waypoints) = 0;                // in place of the old ones
    virtual const NavigationWaypointNode* TryGetNode(int index) const = 0;  // nullptr: none, as the next
    virtual const NavigationWaypointNode* TryGetNode(const NavigationWaypoint* waypoint) const = 0;
    virtual NavigationWaypointNodes Nodes() const = 0;  // stays as it is, also when others take its place
};

class NavigationWaypointStorage final : public Implements<INavigationWaypointStorage, IDisposable> {
public:
    void SetNavigationWaypoints(std::span<NavigationWaypoint* const> waypoints) override;
    const NavigationWaypointNode* TryGetNode(int index) const override;
    const NavigationWaypointNode* TryGetNode(const NavigationWaypoint* waypoint) const override;
    NavigationWaypointNodes Nodes() const override { return _nodes; }
    void Dispose() override;

private:
    std::unordered_map<const NavigationWaypoint*, int> _waypoints;
    NavigationWaypointNodes _nodes = std::make_shared<const std::vector<NavigationWaypointNode>>();
};

}  // namespace game
