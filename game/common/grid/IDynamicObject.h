#pragma once
#include "engine/base/Type.h"
#include "engine/base/Vector.h"
#include "game/common/grid/ISceneGridService.h"

namespace game {
using namespace engine;

enum class DynamicObjectState {
    Disabled,          // free for another object
    ReadyToDisable,    // to be removed at once
    AwayOfActiveArea,  // to be removed soon
    LeaveActiveArea,
    InActiveArea,
};
DESCRIBE_ENUM(DynamicObjectState, Disabled, ReadyToDisable, AwayOfActiveArea, LeaveActiveArea, InActiveArea)
/// A person or car that appears and disappears with the cells around the player.
class IDynamicObject {
public:
    virtual ~IDynamicObject() = default;
    virtual DynamicObjectState State() const = 0;
    virtual float DisablingTimer() const = 0;  // seconds since it left the active area
    virtual IGridCell* CurrentCell() const = 0;
    virtual void MoveToCell(IGridCell* cell) = 0;
    virtual void RequestForceDisable() = 0;
    virtual void Disable() = 0;
    virtual void CellSetState(GridCellState state) = 0;
    virtual bool IsInsideCurrentCell(Vector2 position) const = 0;
};

}  // namespace game
