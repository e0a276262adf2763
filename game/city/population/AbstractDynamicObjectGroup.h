#pragma once
#include <memory>
#include <span>
#include <vector>

#include "engine/base/OrderedMap.h"
#include "engine/base/Ref.h"
#include "engine/container/Implements.h"
#include "game/city/population/IDynamicObjectsService.h"

namespace game {

class DynamicObject;
class IDayNightCycle;
class ISpawnAreaSegment;

/// Keeps as many objects of one kind around the player as configured: they appear at the edge of the active area, and
/// are removed after being outside for a while. Each has a handle, which is reused and never freed.
template <class T> class AbstractDynamicObjectGroup : public Implements<IDynamicObjectsGroup> {
public:
    static constexpr int SpawnsPerTickLimit = 2;

    /// The configuration may change at any time.
    AbstractDynamicObjectGroup(DynamicObjectGroupConfig* config, IGridCellProvider* gridCellProvider,
                               IDayNightCycle* dayNightCycle);

    const DynamicObjectGroupId& Id() const override;
    const DynamicObjectGroupConfig& Config() const { return _config; }
    int EnabledObjectsCount() const { return _enabledObjectsCount; }
    int ActiveObjectsInActiveArea() const { return _activeObjectsInActiveArea; }
    int PreferredAmount() const;  // at the current time of day
    /// All handles, including free ones, with their latest objects.
    std::span<const std::pair<IDynamicObject* const, Ref<T>>> LinkedObjects() const { return _linkedObjects.Items(); }

    void Clear() override;
    void OnCellGroupStateChanged(GridCellGroupState state, const std::vector<IGridCell*>& cells) override;
    Task<> UpdatePositions(IGridCellProvider* gridCellProvider) override;
    void ForceExclude(IDynamicObject* dynamicObject) override;
    /// Takes over an object from elsewhere. If the player is far away and doesn't see it, it is removed at once: false.
    bool TryInsert(T* object);
    bool IsFull() const { return _activeObjectsInActiveArea >= PreferredAmount(); }
    bool TrySpawnObject(IGridCell& cell, bool isCovered = false);  // one more in this cell; covered: nobody sees it

protected:
    virtual float LockCellCooldown() const { return 0; }  // seconds during which nothing else appears in that cell
    virtual GridCellGroupState GetCellStateAvailableForSpawn() const { return GridCellGroupState::ActiveOnPerimeter; }
    virtual bool MayGo(const T&) const { return true; }  // once it is far away
    /// Whether it was abandoned: it would stay as long as the player is nearby, so it is removed after a while.
    virtual bool IsAbandoned(const T&) const { return false; }
    virtual float AbandonedTime() const { return 0; }  // s, for which it has to be abandoned
    virtual void DisableDynamicObjectReference(T* object) = 0;
    virtual void OnInsert(T* object) = 0;
    virtual void OnExclude(T*) {}  // something else controls it now
    virtual Vector3 GetPosition(const T& object) const = 0;
    virtual T* TrySpawnLinkedObjectOnSegments(std::span<const std::shared_ptr<ISpawnAreaSegment>> segments,
                                              bool isCovered) = 0;

    /// For an object deactivated from outside: the group takes it back as soon as possible.
    void RequestForceDisable(const T* object);
    /// The object is active again under another owner, so a pending removal is cancelled.
    void Forget(const T* object);

private:
    using State = DynamicObjectState;
    IDynamicObject* FindInUse(const T* object) const;
    void OnDynamicObjectStateChanged(DynamicObjectState state, IDynamicObject* dynamicObject);
    bool MayDisable(IDynamicObject* dynamicObject) const;
    void DisableObject(IDynamicObject* dynamicObject);
    IDynamicObject* InstantiateDynamicObject();
    IDynamicObject* TryGetFreeDynamicObject();
    int ShareOf(int amount) const;  // as the time of day allows
    void RemoveAbandoned();
    void UpdateCells(const IGridCellProvider& gridCellProvider);
    bool IsReadyToSpawnDynamicObjects();
    Task<> TrySpawnNewObjectsAsync();
    Task<> SpawnObjectsAsync(int target);
    Task<> DisableOldDynamicObjectsAsync(int amount);
    Task<int> TryDisableObjectsAsync(DynamicObjectState state, int amount, int removed);

    DynamicObjectGroupConfig& _config;
    IGridCellProvider& _gridCellProvider;
    IDayNightCycle& _dayNightCycle;
    std::vector<std::shared_ptr<DynamicObject>> _handles;
    OrderedMap<IDynamicObject*, Ref<T>> _linkedObjects;
    OrderedMap<IDynamicObject*, float> _abandonedSince;  // game times
    std::vector<IGridCell*> _cellsForSpawn;
    std::vector<IDynamicObject*> _candidates;  // for removal
    std::vector<std::shared_ptr<ISpawnAreaSegment>> _segments;
    float _nextSpawnAttempt = 0;  // game time
    int _enabledObjectsCount = 0;
    int _activeObjectsInActiveArea = 0;
};

}  // namespace game
