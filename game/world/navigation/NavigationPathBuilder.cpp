#include "game/world/navigation/NavigationPathBuilder.h"

#include <limits>

#include "engine/base/Errors.h"
#include "engine/base/Geometry.h"
#include "game/common/AssertUtils.h"
#include "game/common/grid/ISceneGrid.h"
#include "game/common/grid/ISceneGridService.h"
#include "game/common/grid/ISpawnAreaSegment.h"
#include "game/common/math/Vector2Utility.h"
#include "game/world/navigation/NavigationPathFactory.h"

namespace game {

NavigationPathBuilder::NavigationPathBuilder(INavigationWaypointStorage* waypointStorage,
                                             INavigationPathFactory* pathFactory, IGridCellProvider* gridCellProvider,
                                             bool isWaypoint1Closest)
    : _waypointStorage(AssertUtils::NotNull(waypointStorage, "waypointStorage")),
      _pathFactory(AssertUtils::NotNull(pathFactory, "pathFactory")),
      _gridCellProvider(AssertUtils::NotNull(gridCellProvider, "gridCellProvider")),
      _isWaypoint1Closest(isWaypoint1Closest) {}

void NavigationPathBuilder::UpdatePath(Vector2 startPosition, Vector2 endPosition) {
    if (!TryFindLine(_start, startPosition) || !TryFindLine(_end, endPosition) || UpdateTaskIsPending()) return;
    _updatePathTask = UpdateNavigationPath();
}

std::optional<NavigationPath> NavigationPathBuilder::TryGetPath() const {
    if (UpdateTaskIsPending() || _start.Line.IsEmpty() || _end.Line.IsEmpty()) return std::nullopt;
    return NavigationPath{_path, _start.Line, _end.Line};
}

// ---- connecting the points to the network

bool NavigationPathBuilder::TryFindLine(End& end, Vector2 position) const {
    if (!end.Line.IsEmpty() && IsSamePlace(position, end.Position)) return true;
    end.Position = position;
    if (!end.Cell || !end.Cell->Contains(position) || end.Line.IsEmpty()) FindLinks(end);

    end.Line = {};
    float closest = std::numeric_limits<float>::max();
    for (const auto& [first, second] : end.Links) {
        if (!first || !second) continue;  // its scene has been unloaded
        const Vector2 point = Vector2Utility::GetClosestPointOnLine(position, first->Position(), second->Position());
        const float distance = SquaredLength(point - position);
        if (distance >= closest) continue;
        closest = distance;
        end.Line = {_isWaypoint1Closest ? first : second, _isWaypoint1Closest ? second : first, point};
    }
    return !end.Line.IsEmpty();
}

void NavigationPathBuilder::FindLinks(End& end) const {
    const Vector3 position = Vector2Utility::ToVector3(end.Position);
    const IGridCell* cell = _gridCellProvider.TryGetCell(position);
    if (!cell) return;  // outside the city, keep the last ones
    end.Cell = cell->Rect();
    end.Links.clear();
    std::vector<IGridCell*> cells;
    _gridCellProvider.UpdateGroupAround(position, SceneGridUtility::NavigationDynamicObjectGroup, cells);
    for (const IGridCell* near : cells) {
        for (const auto& segment : near->TryGetSpawnSegment(SceneGridUtility::NavigationDynamicObjectGroup)) {
            const auto& link = dynamic_cast<const NavigationAreaSegment&>(*segment);
            end.Links.emplace_back(link.Waypoint1, link.Waypoint2);
        }
    }
}

// ---- the route between them

Task<> NavigationPathBuilder::UpdateNavigationPath() {
    const NavigationWaypointNode* startNode = _waypointStorage.TryGetNode(_start.Line.Closest.Get());
    const NavigationWaypointNode* endNode = _waypointStorage.TryGetNode(_end.Line.Closest.Get());
    if (!startNode || !endNode || TryReusePreviousPath(*startNode, *endNode)) co_return;
    try {
        _path = co_await _pathFactory.CalculatePathAsync(*startNode, *endNode);
    } catch (const InvalidOperationError&) {
        // Too many searches are running: keep the old route until the next update.
    }
}

bool NavigationPathBuilder::TryReusePreviousPath(const NavigationWaypointNode& startNode,
                                                 const NavigationWaypointNode& endNode) {
    if (_path.empty() || _path.back() != endNode) return false;
    if (_path.front() == startNode) return true;
    if (_path.size() < 2 || _path[1] != startNode) return false;
    _path.erase(_path.begin());  // the first waypoint has been passed
    return true;
}

}  // namespace game
