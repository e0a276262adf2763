/*
 * Defines the plain graph on which routes are searched and the storage that holds the current one.
 * Nodes refer to each other by index, and the neighbours of all nodes lie one after another in a
 * single array. The graph is shared as const data, so a search can keep its version alive while
 * the storage moves on to another.
 */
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

/// A waypoint as used by searches, also on other threads.
struct NavigationWaypointNode {
    Vector2 Position{0};
    int Index = 0;
    // Positions are ignored. Indices are assigned anew for each graph, so only nodes of the same
    // graph can be compared.
    bool operator==(const NavigationWaypointNode& other) const { return Index == other.Index; }
};
/// All waypoints and their links.
struct NavigationWaypointGraph {
    // With Neighbours {1, 2, 0} and LinksOf {{0, 2}, {2, 1}, {3, 0}}, node 0 leads to 1 and 2,
    // node 1 leads to 0, and node 2 leads nowhere.
    struct Links {
        std::size_t First = 0, Count = 0;
    };
    std::vector<NavigationWaypointNode> Nodes;
    std::vector<Links> LinksOf;  // by node index
    std::vector<int> Neighbours;

    // The index must be that of a node; it is not checked. The span looks into Neighbours and must
    // not outlive the graph.
    std::span<const int> NeighboursOf(int index) const {
        const Links& links = LinksOf[static_cast<std::size_t>(index)];
        return {Neighbours.data() + links.First, links.Count};
    }
};
using NavigationWaypointNodes = std::shared_ptr<const NavigationWaypointGraph>;

class INavigationWaypointStorage {
public:
    virtual ~INavigationWaypointStorage() = default;
    virtual void SetNavigationWaypoints(std::span<NavigationWaypoint* const> waypoints) = 0;  // replaces the old ones
    virtual const NavigationWaypointNode* TryGetNode(int index) const = 0;                    // nullptr: none
    virtual const NavigationWaypointNode* TryGetNode(const NavigationWaypoint* waypoint) const = 0;  // nullptr: none
    virtual NavigationWaypointNodes Nodes() const = 0;  // a snapshot: stays valid even when the waypoints are replaced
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
    // Never null, so lookups before the first SetNavigationWaypoints simply find nothing.
    NavigationWaypointNodes _nodes = std::make_shared<const NavigationWaypointGraph>();
};

}  // namespace game
