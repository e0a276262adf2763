#pragma once
#include <memory>
#include <span>
#include <vector>

#include "engine/base/Ref.h"
#include "engine/base/Subscription.h"

namespace game {
using namespace engine;

class ICityCrowdStopArea;
class ICityCrowdStopAreaStorage;
class ISpawnAreaSegment;
class IUnit;

class IStreetUnitSpawner {
public:
    virtual ~IStreetUnitSpawner() = default;
    /// nullptr: nobody can stand there, or the player would see him appear. Covered: a window hides the streets.
    virtual IUnit* TrySpawn(const ISpawnAreaSegment& spawnSegment, bool isCovered) = 0;
    virtual void Return(IUnit* unit) = 0;
};

/// People placed on the pavements by a spawner. They disappear when their place becomes a stop area.
class StreetUnits : public Lifetime {
public:
    StreetUnits(IStreetUnitSpawner* spawner, ICityCrowdStopAreaStorage* stopAreaStorage)
        : _spawner(spawner), _stopAreaStorage(stopAreaStorage) {}
    void Initialize();
    void Dispose();

    IUnit* TrySpawn(std::span<const std::shared_ptr<ISpawnAreaSegment>> spawnSegments, bool isCovered);
    void Insert(IUnit* unit);
    void Release(IUnit* unit);  // stays there, but is controlled elsewhere
    void Remove(IUnit* unit);
    void Clear();

private:
    void RemoveFromArea(ICityCrowdStopArea* stopArea);

    IStreetUnitSpawner* _spawner;
    ICityCrowdStopAreaStorage* _stopAreaStorage;
    Subscription _stopAreas;
    std::vector<Ref<IUnit>> _units;
};

}  // namespace game
