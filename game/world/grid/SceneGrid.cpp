/*
 * Builds the grid's cells and the rectangular chunks that group them, and looks both up. Cells
 * come first, because each chunk takes its bounds from a cell of the finished grid. A chunk lets a
 * search reject many cells with one test, by its bounds or by its flags for the groups it can
 * spawn. Those flags are false until RefreshSpawnSegments runs, so it must follow the adding of
 * segments.
 */
#include "game/world/grid/SceneGrid.h"

#include <algorithm>

#include "engine/base/Errors.h"
#include "engine/base/Geometry.h"
#include "game/common/grid/ISpawnAreaSegment.h"

namespace game {
namespace {

// The order here fixes which entry of a chunk's _hasSegments belongs to which group.
const std::array<DynamicObjectGroupId, 3>& Places() {
    static const std::array<DynamicObjectGroupId, 3> places{SceneGridUtility::NpcDynamicObjectGroup,
                                                            SceneGridUtility::CarDynamicObjectGroup,
                                                            SceneGridUtility::NavigationDynamicObjectGroup};
    return places;
}

}  // namespace

GridChunk::GridChunk(const SceneGrid& grid, std::array<int, 2> xRange, std::array<int, 2> yRange) : _grid(grid) {
    const float size = grid.CellSize();
    // Both ranges are inclusive, hence the + 1: columns 4 to 7 are four cells wide.
    _bounds = {
        grid.GetCell(xRange[0], yRange[0])->Rect().Min,
        {size * static_cast<float>(xRange[1] - xRange[0] + 1), size * static_cast<float>(yRange[1] - yRange[0] + 1)}};
    for (int x = xRange[0]; x <= xRange[1]; ++x)
        for (int y = yRange[0]; y <= yRange[1]; ++y) _cellAddress.push_back({x, y});
}
IGridCell* GridChunk::TryGetCell(Vector3 position) const {
    const Vector2 point = OnGround(position);
    if (!_bounds.Contains(point)) return nullptr;
    for (const auto& [x, y] : _cellAddress) {
        GridCell* cell = _grid.GetCell(x, y);
        if (cell->Rect().Contains(point)) return cell;
    }
    return nullptr;
}
bool GridChunk::ContainsSpawnArea(const DynamicObjectGroupId& groupId) const {
    const auto place = std::find(Places().begin(), Places().end(), groupId);
    // A group that isn't in Places() gives false, even if a cell has segments for it.
    return place != Places().end() && _hasSegments[static_cast<std::size_t>(place - Places().begin())];
}
void GridChunk::RefreshSpawnSegments() {
    for (const auto& [x, y] : _cellAddress)
        for (std::size_t i = 0; i < _hasSegments.size(); ++i)
            _hasSegments[i] = _hasSegments[i] || _grid.GetCell(x, y)->HasSpawnSegments(Places()[i]);
}

SceneGrid::SceneGrid(Vector2 start, int width, int height, float cellSize, float chunkSize)
    : _width(width), _height(height), _cellSize(cellSize) {
    // Written as a negation so that NaN is refused too.
    if (!(cellSize > 0)) throw ArgumentOutOfRangeError("A grid's cells need a size");
    for (int x = 0; x < width; ++x) {
        for (int y = 0; y < height; ++y) {
            const Vector3 corner{start.x + static_cast<float>(x) * cellSize, 0,
                                 start.y + static_cast<float>(y) * cellSize};
            _cells.push_back(std::make_unique<GridCell>(std::to_string(x) + "_" + std::to_string(y), corner, cellSize));
        }
    }
    // Whole cells per chunk side, rounded down but at least one: a chunk size of 50 with cells of
    // 15 gives 3.
    const int side = std::max(static_cast<int>(chunkSize / cellSize), 1);
    for (int x = 0; x < width; x += side) {
        for (int y = 0; y < height; y += side) {
            // The last chunk on an axis may be smaller: width 10 and side 4 give columns 0-3, 4-7
            // and 8-9.
            _chunks.push_back(std::make_unique<GridChunk>(*this, std::array{x, std::min(x + side, width) - 1},
                                                          std::array{y, std::min(y + side, height) - 1}));
            _chunkList.push_back(_chunks.back().get());
        }
    }
}
GridCell* SceneGrid::GetCell(int x, int z) const {
    if (x < 0 || z < 0 || x >= _width || z >= _height) return nullptr;
    // Matches the constructor's order, column by column: with height 10, cell (3, 7) is at index
    // 37.
    return _cells[static_cast<std::size_t>(x * _height + z)].get();
}
void SceneGrid::Reset() {
    for (const auto& cell : _cells) cell->Reset();
}

}  // namespace game
