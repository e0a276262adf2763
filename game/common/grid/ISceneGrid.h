#pragma once
#include <array>
#include <span>

#include "engine/base/Color.h"
#include "engine/base/Vector.h"
#include "engine/ui/UiTransform.h"
#include "game/common/Ids.h"

namespace game {
using namespace engine;

class IGridCell;

/// A block of cells, which makes finding a cell faster.
class IGridChunk {
public:
    virtual ~IGridChunk() = default;
    virtual IGridCell* TryGetCell(Vector3 position) const = 0;  // nullptr: none
    virtual engine::Rect Rect() const = 0;                      // x and z of the world
    virtual Vector2 Position() const = 0;                       // x and z of the world
    virtual std::span<const std::array<int, 2>> CellAddress() const = 0;
    virtual bool ContainsSpawnArea(const DynamicObjectGroupId& groupId) const = 0;
    virtual void RefreshSpawnSegments() = 0;
};
class ISceneGrid {
public:
    virtual ~ISceneGrid() = default;
    virtual std::array<int, 2> Size() const = 0;         // cells along x and z
    virtual IGridCell* GetCell(int x, int z) const = 0;  // nullptr: outside the grid
    virtual std::span<IGridChunk* const> Chunks() const = 0;
    virtual float CellSize() const = 0;  // m
    virtual void Reset() = 0;
};
struct SceneGridUtility {
    static const DynamicObjectGroupId NpcDynamicObjectGroup, ProstituteDynamicObjectGroup, CarDynamicObjectGroup,
        NavigationDynamicObjectGroup;  // the last one only marks footpaths
    static std::span<const DynamicObjectGroupId> AllGroups();

    // For developers, drawn as lines at this height (m). Active cells are crossed out, locked ones are magenta.
    static void DrawGrid(const ISceneGrid& grid, float height);
    static void DrawCell(const IGridCell& cell, float height, Color activeColor);
};
inline const DynamicObjectGroupId SceneGridUtility::NpcDynamicObjectGroup{"NPC"};
inline const DynamicObjectGroupId SceneGridUtility::ProstituteDynamicObjectGroup{"Prostitute"};
inline const DynamicObjectGroupId SceneGridUtility::CarDynamicObjectGroup{"Cars"};
inline const DynamicObjectGroupId SceneGridUtility::NavigationDynamicObjectGroup{"Navigation"};

}  // namespace game
