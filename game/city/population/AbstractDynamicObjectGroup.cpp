/*
 * Keeps the number of units or cars in the active area near a preferred amount. Each object is
 * linked to a pooled handle that is moved from grid cell to grid cell. UpdatePositions drops
 * abandoned objects, updates the cells and, at intervals, makes room and spawns in the cells last
 * stored by OnCellGroupStateChanged. Two counters, for enabled handles and for those in the active
 * area, are kept by hand, so handles have to be enabled and disabled through the methods that
 * adjust them. Spawning and removal spread over frames, so conditions are checked again after a
 * wait.
 */
#include "game/city/population/AbstractDynamicObjectGroup.h"

#include <algorithm>
#include <cmath>
#include <utility>

#include "engine/base/Geometry.h"
#include "engine/base/Owned.h"
#include "engine/loop/Clock.h"
#include "engine/loop/Waits.h"
#include "game/city/population/DynamicObject.h"
#include "game/common/AssertUtils.h"
#include "game/common/ListUtility.h"
#include "game/common/grid/ISpawnAreaSegment.h"
#include "game/common/time/IDayNightCycle.h"
#include "game/metagame/configuration/data/DynamicObjectsConfig.h"
#include "game/units/IUnit.h"
#include "game/vehicles/ICarAI.h"
#include "game/world/sky/DayNightCycleUtility.h"

namespace game {

// The grid provider kept here serves TryInsert; UpdatePositions works with the one passed to it.
template <class T> AbstractDynamicObjectGroup<T>::AbstractDynamicObjectGroup(DynamicObjectGroupConfig* config,
                                                                             IGridCellProvider* gridCellProvider,
                                                                             IDayNightCycle* dayNightCycle)
    : _config(AssertUtils::NotNull(config, "config")),
      _gridCellProvider(AssertUtils::NotNull(gridCellProvider, "gridCellProvider")),
      _dayNightCycle(AssertUtils::NotNull(dayNightCycle, "dayNightCycle")) {}

template <class T> const DynamicObjectGroupId& AbstractDynamicObjectGroup<T>::Id() const { return _config.Id; }

// ---- handles

template <class T> IDynamicObject* AbstractDynamicObjectGroup<T>::InstantiateDynamicObject() {
    // _handles owns the handle, while _linkedObjects uses its raw pointer as a key. That holds
    // because handles are reused after being disabled and not erased here. The null link marks a
    // handle that has no object yet.
    const auto& handle = _handles.emplace_back(MakeShared<DynamicObject>(_config.Id, _config.DelayBeforeRemove));
    handle->OnStateChanged().Add({this, &AbstractDynamicObjectGroup::OnDynamicObjectStateChanged});
    _linkedObjects[handle.get()] = nullptr;
    return handle.get();
}
// Fills the pool up to the limit before it reuses a disabled handle. Returns null when the pool is
// full and all handles are in use.
template <class T> IDynamicObject* AbstractDynamicObjectGroup<T>::TryGetFreeDynamicObject() {
    if (static_cast<int>(_handles.size()) < _config.MaxObjectsAmount) return InstantiateDynamicObject();
    for (const auto& handle : _handles) {
        if (handle->State() == State::Disabled) return handle.get();
    }
    return nullptr;
}

// Keeps the count of objects in the active area. If MayDisable refuses here, nothing is lost: the
// handle stays ready, and UpdateCells asks again on later updates.
template <class T> void AbstractDynamicObjectGroup<T>::OnDynamicObjectStateChanged(DynamicObjectState state,
                                                                                   IDynamicObject* dynamicObject) {
    if (state == State::InActiveArea) {
        ++_activeObjectsInActiveArea;
    } else if (state == State::LeaveActiveArea) {
        --_activeObjectsInActiveArea;
    } else if (state == State::ReadyToDisable && MayDisable(dynamicObject)) {
        DisableObject(dynamicObject);
    }
}

// A handle without an object has nothing to protect, so it may be disabled at once; otherwise
// MayGo decides.
template <class T> bool AbstractDynamicObjectGroup<T>::MayDisable(IDynamicObject* dynamicObject) const {
    const Ref<T>* object = _linkedObjects.Find(dynamicObject);
    return object == nullptr || *object == nullptr || MayGo(*object->Get());
}

template <class T> void AbstractDynamicObjectGroup<T>::DisableObject(IDynamicObject* dynamicObject) {
    if (dynamicObject->State() == State::Disabled) return;
    // Has to be read before Disable() changes the state. A handle disabled straight from the
    // active area is counted out here, as it hasn't reported leaving it. The early return above
    // keeps a second call from lowering the counters twice.
    if (dynamicObject->State() == State::InActiveArea) --_activeObjectsInActiveArea;
    if (T* object = _linkedObjects[dynamicObject].Get()) DisableDynamicObjectReference(object);
    dynamicObject->Disable();
    --_enabledObjectsCount;
}
// Disabled handles are skipped because DisableObject leaves their last link in place, so an old
// link could otherwise match an object that now belongs to another handle.
template <class T> IDynamicObject* AbstractDynamicObjectGroup<T>::FindInUse(const T* object) const {
    for (const auto& [handle, linked] : _linkedObjects.Items()) {
        if (handle->State() != State::Disabled && linked == object) return handle;
    }
    return nullptr;
}
template <class T> void AbstractDynamicObjectGroup<T>::RequestForceDisable(const T* object) {
    if (IDynamicObject* handle = FindInUse(object)) handle->RequestForceDisable();
}
// Only cuts the link. The handle stays enabled and counted until UpdateCells finds it without an
// object and disables it.
template <class T> void AbstractDynamicObjectGroup<T>::Forget(const T* object) {
    if (IDynamicObject* handle = FindInUse(object)) _linkedObjects[handle] = nullptr;
}

// Disables without asking MayGo. The handles stay in the pool for later use.
template <class T> void AbstractDynamicObjectGroup<T>::Clear() {
    for (const auto& handle : _handles) DisableObject(handle.get());
}
// Gives the object up instead of disabling it: the link is cleared first, and OnExclude is called
// in place of DisableDynamicObjectReference. The handle must be in use, as there is no check for
// Disabled here and the enabled count drops on each call.
template <class T> void AbstractDynamicObjectGroup<T>::ForceExclude(IDynamicObject* dynamicObject) {
    if (dynamicObject->State() == State::InActiveArea) --_activeObjectsInActiveArea;
    if (T* object = std::exchange(_linkedObjects[dynamicObject], nullptr).Get()) OnExclude(object);
    dynamicObject->Disable();
    --_enabledObjectsCount;
}
// Takes over an object that already exists. Returns false if its handle ends up disabled, for
// instance because the object is outside the grid; the object has then been disabled too.
template <class T> bool AbstractDynamicObjectGroup<T>::TryInsert(T* object) {
    IDynamicObject* handle = TryGetFreeDynamicObject();
    if (handle == nullptr) handle = InstantiateDynamicObject();  // even beyond the limit, as it already exists
    _linkedObjects[handle] = object;
    OnInsert(object);
    IGridCell* cell = _gridCellProvider.TryGetCell(GetPosition(*object));
    handle->MoveToCell(cell);
    // Without this step an object that may not go yet would be turned away below, since its handle
    // is still disabled.
    if (handle->State() == State::Disabled && cell != nullptr && !MayGo(*object)) {  // it goes once nobody sees it
        handle->CellSetState(GridCellState::Active);
        handle->CellSetState(cell->State());
    }
    if (handle->State() != State::Disabled) {
        // Counted only now, when the handle is known to be enabled, so the failing path below has
        // nothing to take back.
        ++_enabledObjectsCount;
        return true;
    }
    DisableDynamicObjectReference(object);
    handle->MoveToCell(nullptr);  // otherwise it would be activated with the cell
    return false;
}

// ---- every frame

template <class T> void AbstractDynamicObjectGroup<T>::OnCellGroupStateChanged(GridCellGroupState state,
                                                                               const std::vector<IGridCell*>& cells) {
    // Replaces the whole list, even while SpawnObjectsAsync is waiting between two frames. Groups
    // with another state are ignored.
    if (state == GetCellStateAvailableForSpawn()) _cellsForSpawn = cells;
}

// Abandoned objects are removed even when DisableTick is set; moving between cells and spawning
// are not done then. Cells are updated before spawning so that the counters are current when the
// lack is worked out.
template <class T> Task<> AbstractDynamicObjectGroup<T>::UpdatePositions(IGridCellProvider* gridCellProvider) {
    RemoveAbandoned();
    if (_config.DisableTick) co_return;
    UpdateCells(*gridCellProvider);
    if (!IsReadyToSpawnDynamicObjects()) co_return;
    if (!_config.DisableShuffle) ListUtility::Shuffle(_cellsForSpawn);
    co_await TrySpawnNewObjectsAsync();
}
// An object has to stay abandoned without a break for longer than AbandonedTime(). The first
// sighting stores the time, and a single update in which it isn't abandoned removes the entry and
// starts the wait anew.
template <class T> void AbstractDynamicObjectGroup<T>::RemoveAbandoned() {
    for (const auto& [handle, object] : LinkedObjects()) {
        if (handle->State() == State::Disabled || !object || !IsAbandoned(*object)) {
            _abandonedSince.Remove(handle);
        } else if (const float* since = _abandonedSince.Find(handle); since == nullptr) {
            _abandonedSince[handle] = Clock::Time();
        } else if (Clock::Time() - *since > AbandonedTime()) {
            _abandonedSince.Remove(handle);
            handle->RequestForceDisable();
        }
    }
}
// Lets at most one postponed object go per update, while handles that lost their object are all
// disabled at once. An object outside the grid keeps its previous cell. DisableObject only looks
// up keys that exist already, so the map doesn't grow during this loop.
template <class T> void AbstractDynamicObjectGroup<T>::UpdateCells(const IGridCellProvider& gridCellProvider) {
    bool hasOneGone = false;
    for (const auto& [handle, linked] : _linkedObjects.Items()) {
        if (handle->State() == State::Disabled) continue;
        const T* object = linked.Get();
        if (object == nullptr) {  // it disappeared with its scene
            DisableObject(handle);
            continue;
        }
        if (handle->State() == State::ReadyToDisable && !hasOneGone && MayGo(*object)) {  // its removal was postponed
            hasOneGone = true;
            DisableObject(handle);
            continue;
        }
        const Vector3 position = GetPosition(*object);
        if (handle->IsInsideCurrentCell(OnGround(position))) continue;
        if (IGridCell* cell = gridCellProvider.TryGetCell(position)) handle->MoveToCell(cell);
    }
}
// Asking uses up the turn: the next attempt is put off even if nothing is spawned afterwards. With
// a rate of 2, a success at time 10 blocks further ones until 12.
template <class T> bool AbstractDynamicObjectGroup<T>::IsReadyToSpawnDynamicObjects() {
    if (_nextSpawnAttempt > Clock::Time()) return false;
    _nextSpawnAttempt = Clock::Time() + _config.SpawnTickRate;
    return true;
}

// ---- adding objects

template <class T> int AbstractDynamicObjectGroup<T>::ShareOf(int amount) const {
    // Scales an amount by the load for the current time of day: with a load of 0.5, 5 gives 2.5
    // and so 2, while 7 gives 3.5 and so 4.
    const float load =
        _config.GetLoadPercentage(DayNightCycleUtility::GetTime(_dayNightCycle.NormalizedTime().Value()));
    return static_cast<int>(std::nearbyint(load * static_cast<float>(amount)));  // halves to the nearest even number
}
template <class T> int AbstractDynamicObjectGroup<T>::PreferredAmount() const {
    return ShareOf(_config.PreferredObjectsAmount);
}

// The lack counts only objects in the active area, but room is measured against all enabled ones.
// With a limit share of 10, 9 enabled and a target of 3, one place is free, so 2 old objects are
// asked to go first.
template <class T> Task<> AbstractDynamicObjectGroup<T>::TrySpawnNewObjectsAsync() {
    if (_cellsForSpawn.empty()) co_return;
    const int lack = PreferredAmount() - _activeObjectsInActiveArea;
    if (lack <= 0) co_return;
    const int target = std::min(lack, SpawnsPerTickLimit);
    const int free = ShareOf(_config.MaxObjectsAmount) - _enabledObjectsCount;
    if (free < target) co_await DisableOldDynamicObjectsAsync(target - free);
    co_await SpawnObjectsAsync(target);
}

template <class T> Task<> AbstractDynamicObjectGroup<T>::SpawnObjectsAsync(int target) {
    if (_cellsForSpawn.empty()) co_return;  // the grid was removed in the meantime
    const int cells = static_cast<int>(_cellsForSpawn.size());
    // Rounds up, so that enough passes are made if each cell takes one object per pass: a target
    // of 5 over 2 cells gives (5 + 1) / 2 = 3 passes. Cells that refuse may still leave the target
    // unmet.
    const int passes = std::max(1, (target + cells - 1) / cells);
    int spawned = 0;
    for (int pass = 0; pass < passes; ++pass) {
        for (std::size_t i = 0; i < _cellsForSpawn.size(); ++i) {             // they may change between frames
            if (_enabledObjectsCount >= _config.MaxObjectsAmount) co_return;  // so may the limit
            IGridCell& cell = *_cellsForSpawn[i];
            if (!cell.InPerimeter() || !TrySpawnObject(cell)) continue;
            // One new object per frame; cells that refuse cost no frame. The cell reference must
            // not be used after this wait, as the list may have been replaced.
            co_await NextUpdate{};
            if (++spawned >= target) co_return;
        }
    }
}
// Tries one object in one cell and changes no counter or link unless it succeeds. A handle created
// for a failed attempt stays in the pool for the next one.
template <class T> bool AbstractDynamicObjectGroup<T>::TrySpawnObject(IGridCell& cell, bool isCovered) {
    if (cell.IsLocked() || cell.IsReachObjectsLimit(_config.Id, _config.MaxObjectsOnCell)) return false;
    IDynamicObject* handle = TryGetFreeDynamicObject();
    const auto segments = cell.TryGetSpawnSegment(_config.Id);
    if (handle == nullptr || segments.empty()) return false;
    // Shuffling works on a copy, so the cell's own order of segments stays as it is.
    _segments.assign(segments.begin(), segments.end());
    if (!_config.DisableShuffle) ListUtility::Shuffle(_segments);
    T* object = TrySpawnLinkedObjectOnSegments(_segments, isCovered);
    if (object == nullptr) return false;
    // The link comes before the move, so that a state change during the move finds the new object
    // and not the handle's previous one.
    _linkedObjects[handle] = object;
    handle->MoveToCell(&cell);
    ++_enabledObjectsCount;
    cell.LockCell(LockCellCooldown());
    return true;
}

// ---- making room for new ones

template <class T> Task<> AbstractDynamicObjectGroup<T>::DisableOldDynamicObjectsAsync(int amount) {
    // Handles that are ready to go are used up first, and those merely away only fill the rest: if
    // 3 are wanted and 1 was ready, the second call starts at 1 and stops at 3. Fewer may go if
    // MayDisable refuses.
    const int removed = co_await TryDisableObjectsAsync(State::ReadyToDisable, amount, 0);
    if (removed < amount) co_await TryDisableObjectsAsync(State::AwayOfActiveArea, amount, removed);
}
/// Disables the objects that have been away longest, one per frame.
template <class T>
Task<int> AbstractDynamicObjectGroup<T>::TryDisableObjectsAsync(DynamicObjectState state, int amount, int removed) {
    // A buffer shared by the calls, so two of them must not run at once; the caller awaits the
    // first before it starts the second.
    _candidates.clear();
    for (const auto& handle : _handles) {
        if (handle->State() == state && MayDisable(handle.get())) _candidates.push_back(handle.get());
    }
    std::sort(_candidates.begin(), _candidates.end(), [](const IDynamicObject* a, const IDynamicObject* b) {
        return a->DisablingTimer() < b->DisablingTimer();
    });
    // Sorted by rising timer, so walking from the back takes the longest first. The limit is
    // tested only after a removal, which is why callers must pass a removed count below the
    // amount.
    for (std::size_t i = _candidates.size(); i-- > 0;) {
        // Since it was chosen, it may have come back, or into the picture.
        if (_candidates[i]->State() != state || !MayDisable(_candidates[i])) continue;
        DisableObject(_candidates[i]);
        ++removed;
        co_await NextUpdate{};
        if (removed >= amount) break;
    }
    co_return removed;
}

// The template's methods are defined in this source file, so other sources can link only against
// the types instantiated here. A group for a new type needs its own line.
template class AbstractDynamicObjectGroup<IUnit>;
template class AbstractDynamicObjectGroup<ICarAI>;

}  // namespace game
