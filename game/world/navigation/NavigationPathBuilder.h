#pragma once
#include <optional>
#include <utility>
#include <vector>

#include "engine/base/Ref.h"
#include "engine/loop/Task.h"
#include "engine/ui/UiTransform.h"
#include "game/world/navigation/NavigationWaypoint.h"
#include "game/world/navigation/NavigationWaypointStorage.h"

namespace game {

class IGridCellProvider;
class INavigationPathFactory;

/// Where a point joins the network: on the nearest link between two waypoints.
struct NavigationLine {
    bool IsEmpty() const { return !Closest || !Farthest; }

    Ref<NavigationWaypoint> Closest;  // where the route continues
    Ref<NavigationWaypoint> Farthest;
    Vector2 ClosestPointOnLine{0};
};

struct NavigationPath {
    std::vector<NavigationWaypointNode> Path;  // empty: there is no route
    NavigationLine Start, End;
};

/// Keeps a route between two moving points. Positions are x and z of the world.
class NavigationPathBuilder : public Lifetime {
public:
    /// Routes begin and end at the links' first waypoints, or at their second ones. Use two builders for the same
    /// points and take the shorter route.
    NavigationPathBuilder(INavigationWaypointStorage* waypointStorage, INavigationPathFactory* pathFactory,
                          IGridCellProvider* gridCellProvider, bool isWaypoint1Closest);

    void UpdatePath(Vector2 startPosition, Vector2 endPosition);
    std::optional<NavigationPath> TryGetPath() const;  // nothing while a search is running
    bool UpdateTaskIsPending() const { return _updatePathTask && _updatePathTask->IsRunning(); }

private:
    using Link = std::pair<Ref<NavigationWaypoint>, Ref<NavigationWaypoint>>;
    struct End {
        Vector2 Position{0};
        std::optional<Rect> Cell;  // the cell in which the links were looked up
        std::vector<Link> Links;   // those nearby
        NavigationLine Line;
    };
    bool TryFindLine(End& end, Vector2 position) const;
    void FindLinks(End& end) const;
    Task<> UpdateNavigationPath();
    bool TryReusePreviousPath(const NavigationWaypointNode& startNode, const NavigationWaypointNode& endNode);

    INavigationWaypointStorage& _waypointStorage;
    INavigationPathFactory& _pathFactory;
    IGridCellProvider& _gridCellProvider;
    bool _isWaypoint1Closest;
    End _start, _end;
    std::vector<NavigationWaypointNode> _path;
    std::optional<Task<>> _updatePathTask;
};

}  // namespace game
