/*
 * Turns two candidate routes into map lines and draws the shorter one. UpdatePath gives both path
 * builders the same positions and goes on only once each has a route with waypoints; then it
 * clears the map, adds the dashed ends, measures both routes and adds the solid lines. Until that
 * point the previous drawing stays as it was.
 */
#include "game/world/navigation/NavigationService.h"

#include <utility>

#include "engine/base/Geometry.h"

namespace game {
namespace {

void CreateMapLinesFromSingleNodePath(const NavigationPath& path, std::vector<MapLine>& lines) {
    const Vector2 start = path.Start.ClosestPointOnLine, end = path.End.ClosestPointOnLine;
    // Both positions share the same street and the same nearer waypoint, so passing through it
    // would be a detour. With the waypoint at 0 m, the start at 10 m and the end at 30 m, the
    // direct line is 20 m long instead of 40 m.
    if (path.Start.Closest == path.End.Closest && path.Start.Farthest == path.End.Farthest) {
        lines.push_back({start, end});
        return;
    }
    lines.push_back({start, path.Path.front().Position});
    lines.push_back({path.Path.front().Position, end});
}

bool IsEndOf(const NavigationLine& line, Vector2 position) {
    return IsSamePlace(position, line.Closest->Position()) || IsSamePlace(position, line.Farthest->Position());
}

// If the route begins along the same street, it heads straight for the second waypoint.
void CreateMapLinesFromMultiNodePath(const NavigationPath& path, std::vector<MapLine>& lines) {
    const std::vector<NavigationWaypointNode>& nodes = path.Path;
    const std::size_t count = nodes.size();
    // For a route A, B, C that starts on the street A-B, nodes[1] is B, an end of that street, so
    // first is 1 and A is left out. The end of the route is trimmed in the same way.
    const std::size_t first = IsEndOf(path.Start, nodes[1].Position) ? 1 : 0;
    const std::size_t last = IsEndOf(path.End, nodes[count - 2].Position) ? count - 2 : count - 1;
    // Happens with two waypoints when both are left out: first is 1 and last is 0. With three,
    // both can be 1, and the route then bends at that single waypoint.
    if (first > last) {
        lines.push_back({path.Start.ClosestPointOnLine, path.End.ClosestPointOnLine});
        return;
    }
    lines.push_back({path.Start.ClosestPointOnLine, nodes[first].Position});
    lines.push_back({nodes[last].Position, path.End.ClosestPointOnLine});
    // The middle follows the two end pieces, so the list is not in the order of travel; the total
    // length does not depend on it.
    for (std::size_t i = first; i < last; ++i) lines.push_back({nodes[i].Position, nodes[i + 1].Position});
}

}  // namespace

void NavigationPathUtility::CreateMapLines(const NavigationPath& path, std::vector<MapLine>& mapLines) {
    mapLines.clear();
    // The other branch reads nodes[1] and nodes[count - 2], which takes two waypoints. An empty
    // path has to be turned away by the caller, as UpdatePath does.
    if (path.Path.size() == 1) {
        CreateMapLinesFromSingleNodePath(path, mapLines);
    } else {
        CreateMapLinesFromMultiNodePath(path, mapLines);
    }
}
float MapLineUtility::CalculateDistance(const std::vector<MapLine>& lines) {
    float sum = 0;
    for (const MapLine& line : lines) sum += Distance(line.StartPosition, line.EndPosition);
    return sum;
}

NavigationService::NavigationService(Owned<MapLineStorage> solidLineStorage, Owned<MapLineStorage> dashedLineStorage,
                                     INavigationController* navigationController)
    : _solidLineStorage(std::move(solidLineStorage)),
      _dashedLineStorage(std::move(dashedLineStorage)),
      _navigationPathBuilder1(navigationController->CreateNavigationPathBuilder(true)),
      _navigationPathBuilder2(navigationController->CreateNavigationPathBuilder(false)) {}

void NavigationService::UpdatePath(Vector2 startPosition, Vector2 endPosition) {
    _navigationPathBuilder1->UpdatePath(startPosition, endPosition);
    _navigationPathBuilder2->UpdatePath(startPosition, endPosition);
    const std::optional<NavigationPath> path1 = _navigationPathBuilder1->TryGetPath();
    const std::optional<NavigationPath> path2 = _navigationPathBuilder2->TryGetPath();
    if (!path1 || !path2 || path1->Path.empty() || path2->Path.empty()) return;  // keep the current drawing
    ClearPath();
    _dashedLineStorage->AddLine({startPosition, path1->Start.ClosestPointOnLine});
    _dashedLineStorage->AddLine({path1->End.ClosestPointOnLine, endPosition});
    NavigationPathUtility::CreateMapLines(*path1, _path1MapLines);
    NavigationPathUtility::CreateMapLines(*path2, _path2MapLines);
    // At equal lengths the second route is drawn. The dashed ends are not part of the comparison.
    const bool isFirstShorter =
        MapLineUtility::CalculateDistance(_path1MapLines) < MapLineUtility::CalculateDistance(_path2MapLines);
    _solidLineStorage->AddLines(isFirstShorter ? _path1MapLines : _path2MapLines);
}

void NavigationService::ShowStraightWay(Vector2 startPosition, Vector2 endPosition) {
    ClearPath();
    _dashedLineStorage->AddLine({startPosition, endPosition});
}

void NavigationService::ClearPath() {
    _solidLineStorage->ClearLines();
    _dashedLineStorage->ClearLines();
}

}  // namespace game
