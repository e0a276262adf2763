/*
 * Describes a grid that owns its cells and chunks, where chunks refer to cells by column and row
 * and fetch them through the grid. Callers can take a cell directly by address, or go through
 * Chunks() to narrow a search first.
 */
#pragma once
#include <memory>
#include <vector>

#include "game/common/grid/ISceneGrid.h"
#include "game/world/grid/GridCell.h"

namespace game {

class SceneGrid;

class GridChunk final : public IGridChunk {
public:
    GridChunk(const SceneGrid& grid, std::array<int, 2> xRange, std::array<int, 2> yRange);  // inclusive ranges
    IGridCell* TryGetCell(Vector3 position) const override;
    engine::Rect Rect() const override { return _bounds; }
    Vector2 Position() const override { return _bounds.Centre(); }
    std::span<const std::array<int, 2>> CellAddress() const override { return _cellAddress; }
    bool ContainsSpawnArea(const DynamicObjectGroupId& groupId) const override;
    void RefreshSpawnSegments() override;

private:
    // A reference back to the owner, so the grid must stay at the same address for as long as its
    // chunks are used.
    const SceneGrid& _grid;
    engine::Rect _bounds;
    std::vector<std::array<int, 2>> _cellAddress;
    std::array<bool, 3> _hasSegments{};  // for people, cars, footpaths
};

/// The city's cells, grouped in blocks. They begin at `start` and go along x, then z.
class SceneGrid final : public ISceneGrid {
public:
    SceneGrid(Vector2 start, int width, int height, float cellSize, float chunkSize);
    std::array<int, 2> Size() const override { return {_width, _height}; }
    GridCell* GetCell(int x, int z) const override;
    std::span<IGridChunk* const> Chunks() const override { return _chunkList; }
    float CellSize() const override { return _cellSize; }
    void Reset() override;

private:
    int _width, _height;
    float _cellSize;
    std::vector<std::unique_ptr<GridCell>> _cells;
    std::vector<std::unique_ptr<GridChunk>> _chunks;
    // The same chunks as in _chunks, in the same order, as the interface pointers that Chunks()
    // can expose in a span.
    std::vector<IGridChunk*> _chunkList;
};

}  // namespace game
