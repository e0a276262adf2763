#pragma once
#include "engine/container/EntryPoints.h"
#include "engine/container/Implements.h"
#include "game/city/crowd/CityCrowdSpawner.h"
#include "game/city/crowd/ICityCrowdService.h"

namespace game {

/// The people on the pavements. Drivers belong to their cars.
class CityCrowdService final : public Implements<ICityCrowdService, IInitializable, IDisposable> {
public:
    CityCrowdService(ICityCrowdSpawner* spawner, ICityCrowdStopAreaStorage* stopAreaStorage)
        : _spawner(spawner), _units(spawner, stopAreaStorage) {}
    void Initialize() override { _units.Initialize(); }
    void Dispose() override { _units.Dispose(); }

    IUnit* TrySpawn(std::span<const std::shared_ptr<ISpawnAreaSegment>> spawnSegments, bool isCovered) override {
        return _units.TrySpawn(spawnSegments, isCovered);
    }
    IUnit* TrySpawnDriver(ICarAI* car) override { return _spawner->TrySpawn(car); }
    void Insert(IUnit* unit) override { _units.Insert(unit); }
    void Release(IUnit* unit) override { _units.Release(unit); }
    void Remove(IUnit* unit) override { _units.Remove(unit); }
    void Clear() { _units.Clear(); }

private:
    ICityCrowdSpawner* _spawner;
    StreetUnits _units;
};

}  // namespace game
