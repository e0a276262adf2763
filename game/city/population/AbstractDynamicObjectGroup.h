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

/// Keeps as many of one kind around the player as its configuration says: they appear at the edge of the active area,
/// and those that have been outside for a while go. Each has a handle, which is used again and never freed.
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
    int PreferredAmount() const;  // at this time of day
    /// All handles, also free ones, and what they stood for last.
    std::span<const std::pair<IDynamicObject* const, Ref<T>>> LinkedObjects() const { return _linkedObjects.Items(); }

    void Clear() override;
    void OnCellGroupStateChanged(GridCellGroupState state, const std::vector<IGridCell*>& cells) override;
    Task<> UpdatePositions(IGridCellProvider* gridCellProvider) override;
    void ForceExclude(IDynamicObject* dynamicObject) override;
    /// Takes over one that came from elsewhere. Where the player is far away it goes at once: false.
    bool TryInsert(T* object);
    bool IsFull() const { return _activeObjectsInActiveArea >= PreferredAmount(); }
    bool TrySpawnObject(IGridCell& cell, bool isCovered = false);  // one more, there; covered: nobody sees it

protected:
    virtual float LockCellCooldown() const { return 0; }  // seconds in which nothing else appears in that cell
    virtual GridCellGroupState GetCellStateAvailableForSpawn() const { return GridCellGroupState::ActiveOnPerimeter; }
    virtual bool MayGo(const T&) const { return true; }  // once it is far away
    /// It was left there, and would stay for as long as the player is about: after a while it goes.
    virtual bool IsAbandoned(const T&) const { return false; }
    virtual float AbandonedTime() const { return 0; }  // s for which that has to hold
    virtual void DisableDynamicObjectReference(T* object) = 0;
    virtual void OnInsert(T* object) = 0;
    virtual void OnExclude(T*) {}  // it is somebody else's now
    virtual Vector3 GetPosition(const T& object) const = 0;
    virtual T* TrySpawnLinkedObjectOnSegments(std::span<const std::shared_ptr<ISpawnAreaSegment>> segments,
                                              bool isCovered) = 0;

    /// For who has put the object out of play himself: the group takes it back as soon as it can.
    void RequestForceDisable(const T* object);
    /// The object is in play again, for somebody else: whoever was about to give it up must not.
    void Forget(const T* object);

private:
    using State = DynamicObjectState;
    IDynamicObject* FindInUse(const T* object) const;
    void OnDynamicObjectStateChanged(DynamicObjectState state, IDynamicObject* dynamicObject);
    bool MayDisable(IDynamicObject* dynamicObject) const;
    void DisableObject(IDynamicObject* dynamicObject);
    IDynamicObject* InstantiateDynamicObject();
    IDynamicObject* TryGetFreeDynamicObject();
    int ShareOf(int amount) const;  // that the time of day allows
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
