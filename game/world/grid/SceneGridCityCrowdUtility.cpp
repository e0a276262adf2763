/*
 * Samples walkable ground inside a cell, and clips lines to a cell's rectangle. For ground, each
 * quarter of the cell is probed at rising heights until the nav mesh gives a point. For lines, the
 * rectangle's edges are intersected with the line, and the crossings become shares of its length,
 * 0 at the start and 1 at the end.
 */
#include "game/world/grid/SceneGridCityCrowdUtility.h"

#include <algorithm>

#include "engine/base/Geometry.h"
#include "game/common/NavMeshUtility.h"

namespace game {

std::vector<NpcNavmeshSpawnAreaSegment> SceneGridCityCrowdNavmeshUtility::GetSegments(const engine::Rect& cell) {
    // Half the cell's width is passed as the size, so a cell of 20 is probed 5 from its centre on
    // both axes, with reach 5. The step is at most a quarter of the width, so it never exceeds
    // that reach.
    return FindNavMeshPointsInArea(cell.Centre(), cell.Size.x * 0.5f, MinHeight, MaxHeight,
                                   std::min(StepHeight, cell.Size.x * 0.25f), NavMeshUtility::WalkableQueryFilter());
}

std::vector<NpcNavmeshSpawnAreaSegment> SceneGridCityCrowdNavmeshUtility::FindNavMeshPointsInArea(
    Vector2 center, float size, float minHeight, float maxHeight, float stepHeight, NavigationFilter filter) {
    const float half = size * 0.5f;
    std::vector<NpcNavmeshSpawnAreaSegment> segments;
    for (Vector2 side : {Vector2{1, 1}, Vector2{1, -1}, Vector2{-1, 1}, Vector2{-1, -1}}) {
        const Vector2 at = center + side * half;
        // Goes from the lowest height up and stops at the first hit, so the lowest ground found
        // wins. The step must be above zero for the loop to advance.
        for (float height = minHeight; height <= maxHeight; height += stepHeight) {
            Vector3 hit{0};
            if (!NavMeshUtility::NearestInside({at.x, height, at.y}, half, filter, hit)) continue;
            NpcNavmeshSpawnAreaSegment segment;
            segment.SquareCenter = hit;
            segment.Radius = half;
            segments.push_back(segment);
            break;
        }
    }
    return segments;
}

std::optional<Vector2> SceneGridCityCrowdWaypointUtility::TryGetIntersection(const engine::Rect& cell, Vector2 from,
                                                                             Vector2 to) {
    const bool isFromInside = cell.Contains(from);
    if (isFromInside || cell.Contains(to)) {
        // With an end inside, one crossing is enough. In a cell spanning 0 to 10, a line from (5,
        // 5) to (25, 5) leaves at x = 10, which gives (0, 0.25). With both ends inside there may
        // be no crossing, and the defaults give the whole line, (0, 1).
        const auto crossing = GetLineRectangleIntersections(cell, from, to, 1);
        const std::optional<float> at =
            crossing.empty() ? std::nullopt : std::optional(GetPositionOnLine(from, to, crossing[0]));
        return isFromInside ? Vector2{0, at.value_or(1)} : Vector2{at.value_or(0), 1};
    }
    const auto crossings = GetLineRectangleIntersections(cell, from, to, 2);
    if (crossings.size() < 2) return {};
    const float a = GetPositionOnLine(from, to, crossings[0]), b = GetPositionOnLine(from, to, crossings[1]);
    // Crossings come in the order of the edges, not along the line. From (-10, 5) to (30, 5), the
    // edge at x = 10 is found first, at 0.5, then x = 0 at 0.25, so they need sorting.
    return Vector2{std::min(a, b), std::max(a, b)};
}

std::vector<Vector2> SceneGridCityCrowdWaypointUtility::GetLineRectangleIntersections(const engine::Rect& rect,
                                                                                      Vector2 from, Vector2 to,
                                                                                      std::size_t intersectionsLimit) {
    const Vector2 low = rect.Min, high = rect.Max();
    const Vector2 corners[] = {low, {high.x, low.y}, high, {low.x, high.y}, low};
    std::vector<Vector2> found;
    for (std::size_t i = 0; i < 4 && found.size() < intersectionsLimit; ++i)
        if (const auto at = GetLineIntersection(corners[i], corners[i + 1], from, to)) found.push_back(*at);
    return found;
}

std::optional<Vector2> SceneGridCityCrowdWaypointUtility::GetLineIntersection(Vector2 p1, Vector2 p2, Vector2 p3,
                                                                              Vector2 p4) {
    const Vector2 r = p2 - p1, s = p4 - p3;
    const float d = r.x * s.y - r.y * s.x;
    // Zero for parallel lines and also when from equals to, so a line without length yields no
    // crossing and GetPositionOnLine isn't reached with a zero divisor.
    if (d == 0) return {};
    const float u = (r.x * (p1.y - p3.y) - r.y * (p1.x - p3.x)) / d;
    const float t = ((p1.y - p3.y) * s.x - (p1.x - p3.x) * s.y) / d;
    // Here t is the share along p1-p2 and u along p3-p4. Both must lie in 0 to 1, or the crossing
    // is on an extension of a segment.
    if (u < 0 || u > 1 || t < 0 || t > 1) return {};
    return p1 + r * t;
}

float SceneGridCityCrowdWaypointUtility::GetPositionOnLine(Vector2 from, Vector2 to, Vector2 position) {
    return Distance(from, position) / Distance(from, to);
}

}  // namespace game
