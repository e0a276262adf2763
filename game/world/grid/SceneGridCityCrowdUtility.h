#pragma once
#include <array>
#include <optional>
#include <vector>

#include "engine/navigation/Navigation.h"
#include "engine/ui/UiTransform.h"
#include "game/common/grid/ISpawnAreaSegment.h"

namespace game {
using namespace engine;

/// Finds places where people may appear, for building the grid.
struct SceneGridCityCrowdNavmeshUtility {
    static constexpr float MinHeight = -5, MaxHeight = 25, StepHeight = 5;  // m, heights searched for ground

    /// At most one in each quarter of the cell.
    static std::vector<NpcNavmeshSpawnAreaSegment> GetSegments(const engine::Rect& cell);
    static std::vector<NpcNavmeshSpawnAreaSegment> FindNavMeshPointsInArea(Vector2 center, float size, float minHeight,
                                                                           float maxHeight, float stepHeight,
                                                                           NavigationFilter filter);
};

/// Finds the parts of lines inside a cell, in x and z of the world.
struct SceneGridCityCrowdWaypointUtility {
    /// From and to, as shares of the line. Nothing if it misses the cell or only touches a corner.
    static std::optional<Vector2> TryGetIntersection(const engine::Rect& cell, Vector2 from, Vector2 to);
    static std::vector<Vector2> GetLineRectangleIntersections(const engine::Rect& rect, Vector2 from, Vector2 to,
                                                              std::size_t intersectionsLimit);
    static std::optional<Vector2> GetLineIntersection(Vector2 p1, Vector2 p2, Vector2 p3, Vector2 p4);
    static float GetPositionOnLine(Vector2 from, Vector2 to, Vector2 position);
};

}  // namespace game
