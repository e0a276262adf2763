#include "game/city/population/DynamicObject.h"

#include "engine/loop/Clock.h"
#include "engine/loop/FrameLoop.h"
#include "engine/loop/Waits.h"

namespace game {
namespace {

/// When the player is moved elsewhere, a whole street is left behind in one frame: its people and cars are removed one
/// by one.
std::int64_t s_lastGone = -1;  // frame
const ResetHook s_forget{[] { s_lastGone = -1; }};

bool MayGoNow() {
    if (s_lastGone == Clock::Frame()) return false;
    s_lastGone = Clock::Frame();
    return true;
}

}  // namespace

DynamicObject::~DynamicObject() {
    if (_currentCell != nullptr) _currentCell->RemoveDynamicObject(GroupId, this);
}

void DynamicObject::SetState(DynamicObjectState state) {
    if (_state == state) return;
    _state = state;
    _onStateChanged(state, this);
    switch (_state) {  // a listener may have changed it
        case DynamicObjectState::LeaveActiveArea:
            StartDisableTimer();
            SetState(DynamicObjectState::AwayOfActiveArea);
            break;
        case DynamicObjectState::Disabled:
        case DynamicObjectState::InActiveArea:
            StopTimers();
            break;
        case DynamicObjectState::ReadyToDisable:
        case DynamicObjectState::AwayOfActiveArea:
            break;
    }
}

// ---- how long it has been away

void DynamicObject::StartDisableTimer() {
    if (_disableFromOutside.IsRunning()) return;
    _timer.Stop();
    _timer = CountDown();
    _timer.Start(*this);
}
void DynamicObject::StopTimers() {
    _timer.Stop();
    _disableFromOutside.Stop();
    _timerValue = 0;
}
Routine DynamicObject::CountDown() {
    _timerValue = 0;
    while (_timerValue <= _disableDuration || !MayGoNow()) {
        _timerValue += Clock::Delta();
        co_await NextFrame{};
    }
    SetState(DynamicObjectState::ReadyToDisable);
}

// ---- its cell

void DynamicObject::MoveToCell(IGridCell* cell) {
    if (_disableFromOutside.IsRunning()) return;
    if (_currentCell != nullptr) _currentCell->RemoveDynamicObject(GroupId, this);
    _currentCell = cell;
    if (cell == nullptr) return;
    cell->AddDynamicObject(GroupId, this);
    CellSetState(cell->State());
}
void DynamicObject::CellSetState(GridCellState state) {
    if (state == GridCellState::Active) {
        SetState(DynamicObjectState::InActiveArea);
    } else if (_state == DynamicObjectState::InActiveArea) {
        SetState(DynamicObjectState::LeaveActiveArea);
    }
}
bool DynamicObject::IsInsideCurrentCell(Vector2 position) const {
    return _currentCell != nullptr && _currentCell->Rect().Contains(position);
}

// ---- removal

void DynamicObject::Disable() {
    MoveToCell(nullptr);
    SetState(DynamicObjectState::Disabled);
}
void DynamicObject::RequestForceDisable() {
    _disableFromOutside.Stop();
    MoveToCell(nullptr);
    _disableFromOutside = DisableAtEndOfFrame();
    _disableFromOutside.Start(*this);
}
Routine DynamicObject::DisableAtEndOfFrame() {
    co_await EndOfFrame{};
    if (_state == DynamicObjectState::InActiveArea) SetState(DynamicObjectState::LeaveActiveArea);
    SetState(DynamicObjectState::ReadyToDisable);
}

}  // namespace game
