#pragma once
#include <memory>
#include <vector>

#include "engine/base/Type.h"
#include "engine/base/Vector.h"
#include "engine/loop/Task.h"
#include "game/common/grid/IDynamicObject.h"
#include "game/common/grid/ISceneGridService.h"

namespace game {
using namespace engine;

struct DynamicObjectGroupConfig;
struct DynamicObjectGroupId;
class IGridCell;
class IGridCellProvider;

class IDynamicObjectsGroup {
public:
    virtual ~IDynamicObjectsGroup() = default;
    virtual const DynamicObjectGroupId& Id() const = 0;
    virtual void Clear() = 0;
    virtual void OnCellGroupStateChanged(GridCellGroupState state, const std::vector<IGridCell*>& cells) = 0;
    virtual Task<> UpdatePositions(IGridCellProvider* gridCellProvider) = 0;
    virtual void ForceExclude(IDynamicObject* dynamicObject) = 0;  // something else has taken it over
};
class IDynamicObjectsService {
public:
    virtual ~IDynamicObjectsService() = default;
    virtual void Clear() = 0;
    virtual IDynamicObjectsGroup* GetGroup(const DynamicObjectGroupId& groupId) const = 0;  // nullptr: none
    /// May be changed; nullptr: there is no such group.
    virtual DynamicObjectGroupConfig* GetGroupConfig(const DynamicObjectGroupId& groupId) = 0;
};
class IDynamicObjectsGroupFactory {
public:
    virtual ~IDynamicObjectsGroupFactory() = default;
    virtual std::shared_ptr<IDynamicObjectsGroup> InstantiateGroup(DynamicObjectGroupConfig& config) = 0;
};

}  // namespace game
