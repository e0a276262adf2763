#pragma once
#include <memory>
#include <span>
#include <vector>

#include "engine/base/Event.h"
#include "engine/base/Type.h"
#include "engine/base/Vector.h"
#include "engine/ui/UiTransform.h"

namespace game {
using namespace engine;

struct DynamicObjectGroupId;
class IDynamicObject;
class ISceneGrid;
class ISpawnAreaSegment;

enum class GridCellState { Disabled, Active };
DESCRIBE_ENUM(GridCellState, Disabled, Active)
enum class GridCellGroupState { Active, NewActivated, ActiveOnPerimeter };
DESCRIBE_ENUM(GridCellGroupState, Active, NewActivated, ActiveOnPerimeter)

class IGridCell {
public:
    virtual ~IGridCell() = default;
    virtual GridCellState State() const = 0;
    virtual void SetState(GridCellState state) = 0;
    virtual Vector3 CenterPosition() const = 0;
    virtual float Size() const = 0;         // m
    virtual engine::Rect Rect() const = 0;  // x and z of the world
    virtual Vector2 Position() const = 0;   // x and z of the world
    virtual bool InPerimeter() const = 0;
    virtual void SetInPerimeter(bool inPerimeter) = 0;
    virtual bool IsLocked() const = 0;  // nothing may appear here for a while
    virtual void Reset() = 0;
    virtual void AddSpawnSegment(const DynamicObjectGroupId& groupId, std::shared_ptr<ISpawnAreaSegment> segment) = 0;
    /// Empty if the group has none here.
    virtual std::span<const std::shared_ptr<ISpawnAreaSegment>> TryGetSpawnSegment(
        const DynamicObjectGroupId& groupId) const = 0;
    virtual int GetDynamicObjectsAmount(const DynamicObjectGroupId& groupId) const = 0;
    virtual void AddDynamicObject(const DynamicObjectGroupId& groupId, IDynamicObject* dynamicObject) = 0;
    virtual void RemoveDynamicObject(const DynamicObjectGroupId& groupId, IDynamicObject* dynamicObject) = 0;
    virtual bool HasSpawnSegments(const DynamicObjectGroupId& groupId) const = 0;
    virtual void LockCell(float cooldown) = 0;  // s
    virtual bool IsReachObjectsLimit(const DynamicObjectGroupId& groupId, int maxObjectsOnCell) const = 0;
};

class ISceneGridObserver {
public:
    virtual ~ISceneGridObserver() = default;
    virtual bool IsActive() const = 0;
    virtual Vector3 Position() const = 0;
};
class ISceneGridService {
public:
    virtual ~ISceneGridService() = default;
    virtual void SetActive(bool isActive) = 0;
    virtual void SetGrid(ISceneGrid* grid) = 0;
    virtual void RemoveGrid() = 0;
    virtual void SetObserver(ISceneGridObserver* observer) = 0;
};

/// The cells around the player. Functions that return a cell return nullptr if there is none.
class IGridCellProvider {
public:
    virtual ~IGridCellProvider() = default;
    virtual Event<GridCellGroupState, const std::vector<IGridCell*>&>& OnCellGroupStateChanged() = 0;
    virtual IGridCell* TryGetCell(Vector3 position) const = 0;
    /// Finds the nearest cells with segments for the group.
    virtual void UpdateGroupAround(Vector3 position, const DynamicObjectGroupId& groupId,
                                   std::vector<IGridCell*>& results) const = 0;
    virtual IGridCell* TryGetFarAwayCell(Vector3 position, Vector3 awayDirection, float maxDistance,
                                         const DynamicObjectGroupId& groupId) const = 0;
    virtual IGridCell* TryGetClosestCell(Vector3 position, const DynamicObjectGroupId& groupId) const = 0;
};

}  // namespace game
