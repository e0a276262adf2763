#include "game/common/grid/ISceneGrid.h"

#include "engine/render/DebugDraw.h"
#include "game/common/grid/ISceneGridService.h"

namespace game {
namespace {

constexpr Color Yellow{1, 0.92156863f, 0.015686275f, 1}, Magenta{1, 0, 1, 1}, Red{1, 0, 0, 1}, Green{0, 1, 0, 1};

void DrawRect(const engine::Rect& rect, float height, Color color, bool isCrossed) {
    const auto corner = [&](float x, float z) {
        return Vector3{rect.Min.x + rect.Size.x * x, height, rect.Min.y + rect.Size.y * z};
    };
    const Vector3 corners[] = {corner(0, 0), corner(1, 0), corner(1, 1), corner(0, 1)};
    for (int i = 0; i < 4; ++i) DebugDraw::Line(corners[i], corners[(i + 1) % 4], color);
    if (!isCrossed) return;
    DebugDraw::Line(corners[0], corners[2], color);
    DebugDraw::Line(corners[1], corners[3], color);
}

}  // namespace

std::span<const DynamicObjectGroupId> SceneGridUtility::AllGroups() {
    static const DynamicObjectGroupId All[] = {NpcDynamicObjectGroup, ProstituteDynamicObjectGroup,
                                               CarDynamicObjectGroup, NavigationDynamicObjectGroup};
    return All;
}

void SceneGridUtility::DrawGrid(const ISceneGrid& grid, float height) {
    const auto [width, depth] = grid.Size();
    for (int x = 0; x < width; ++x) {
        for (int z = 0; z < depth; ++z) DrawCell(*grid.GetCell(x, z), height, Green);
    }
    constexpr float Above = 0.5f;  // m, so that it shows next to the cells
    for (const IGridChunk* chunk : grid.Chunks()) DrawRect(chunk->Rect(), height + Above, Yellow, false);
}
void SceneGridUtility::DrawCell(const IGridCell& cell, float height, Color activeColor) {
    const bool isActive = cell.State() == GridCellState::Active;
    const Color color = cell.IsLocked() ? Magenta : !isActive ? Red : cell.InPerimeter() ? Yellow : activeColor;
    constexpr float Gap = 0.3f;  // m, between neighbours
    engine::Rect rect = cell.Rect();
    rect.Min += Vector2{Gap};
    rect.Size -= Vector2{2 * Gap};
    DrawRect(rect, height, color, isActive);
}

}  // namespace game
