#pragma once
#include <memory>
#include <vector>

#include "engine/base/Type.h"
#include "engine/base/Vector.h"
#include "engine/loop/Task.h"
#include "game/world/grid/ISceneGridService.h"

namespace game {
using namespace engine;

struct DynamicObjectGroupConfig;
struct DynamicObjectGroupId;
class IGridCell;
class IGridCellProvider;

enum class DynamicObjectState {
    Disabled,          // free for another object
    ReadyToDisable,    // to be taken away at once
    AwayOfActiveArea,  // to be taken away soon
    LeaveActiveArea,
    InActiveArea,
};
DESCRIBE_ENUM(DynamicObjectState, Disabled, ReadyToDisable, AwayOfActiveArea, LeaveActiveArea, InActiveArea)
class IDynamicObject {
public:
    virtual ~IDynamicObject() = default;
    virtual DynamicObjectState State() const = 0;
    virtual float DisablingTimer() const = 0;  // seconds for which it has been away
    virtual IGridCell* CurrentCell() const = 0;
    virtual void MoveToCell(IGridCell* cell) = 0;
    virtual void RequestForceDisable() = 0;
    virtual void Disable() = 0;
    virtual void CellSetState(GridCellState state) = 0;
    virtual bool IsInsideCurrentCell(Vector2 position) const = 0;
};
class IDynamicObjectsGroup {
public:
    virtual ~IDynamicObjectsGroup() = default;
    virtual const DynamicObjectGroupId& Id() const = 0;
    virtual void Clear() = 0;
    virtual void OnCellGroupStateChanged(GridCellGroupState state, const std::vector<IGridCell*>& cells) = 0;
    virtual Task<> UpdatePositions(IGridCellProvider* gridCellProvider) = 0;
    virtual void ForceExclude(IDynamicObject* dynamicObject) = 0;  // somebody else has taken it over
};
class IDynamicObjectsService {
public:
    virtual ~IDynamicObjectsService() = default;
    virtual void Clear() = 0;
    virtual IDynamicObjectsGroup* GetGroup(const DynamicObjectGroupId& groupId) const = 0;  // nullptr: none
    virtual DynamicObjectGroupConfig* GetGroupConfig(
        const DynamicObjectGroupId& groupId) = 0;  // the same; may be changed
};
class IDynamicObjectsGroupFactory {
public:
    virtual ~IDynamicObjectsGroupFactory() = default;
    virtual std::shared_ptr<IDynamicObjectsGroup> InstantiateGroup(DynamicObjectGroupConfig& config) = 0;
};

}  // namespace game
