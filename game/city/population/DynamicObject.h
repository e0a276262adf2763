#pragma once
#include "engine/base/Event.h"
#include "engine/loop/Routine.h"
#include "game/city/population/IDynamicObjectsService.h"
#include "game/common/Ids.h"

namespace game {

/// Represents one citizen or car in the grid: knows its cell, and how long it has been away from the player. Reused for
/// another one after that.
class DynamicObject final : public Lifetime, public IDynamicObject {
public:
    DynamicObject(DynamicObjectGroupId groupId, float disableDuration)
        : GroupId(groupId), _disableDuration(disableDuration) {}
    ~DynamicObject() override;

    Event<DynamicObjectState, IDynamicObject*>& OnStateChanged() { return _onStateChanged; }
    DynamicObjectState State() const override { return _state; }
    float DisablingTimer() const override { return _timerValue; }
    IGridCell* CurrentCell() const override { return _currentCell; }
    void MoveToCell(IGridCell* cell) override;
    /// Its object is no longer active: it is released at the end of this frame.
    void RequestForceDisable() override;
    void Disable() override;
    void CellSetState(GridCellState state) override;
    bool IsInsideCurrentCell(Vector2 position) const override;

    const DynamicObjectGroupId GroupId;

private:
    void SetState(DynamicObjectState state);
    void StartDisableTimer();
    void StopTimers();
    Routine CountDown();
    Routine DisableAtEndOfFrame();

    float _disableDuration;  // s
    Routine _timer, _disableFromOutside;
    Event<DynamicObjectState, IDynamicObject*> _onStateChanged;
    float _timerValue = 0;  // s
    DynamicObjectState _state = DynamicObjectState::Disabled;
    IGridCell* _currentCell = nullptr;
};

}  // namespace game
