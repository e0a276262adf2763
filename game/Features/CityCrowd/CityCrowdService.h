#pragma once
#include <vector>

#include "engine/base/Ref.h"
#include "engine/container/EntryPoints.h"
#include "engine/container/Implements.h"
#include "game/Features/CityCrowd/ICityCrowdService.h"

namespace game {

class ICityCrowdSpawner;

/// The people on the pavements. Drivers belong to their cars.
class CityCrowdService final : public Implements<ICityCrowdService, IInitializable, IDisposable> {
public:
    CityCrowdService(ICityCrowdSpawner* spawner, ICityCrowdStopAreaStorage* stopAreaStorage)
        : _spawner(spawner), _stopAreaStorage(stopAreaStorage) {}
    void Initialize() override;
    void Dispose() override;

    IUnit* TrySpawn(std::span<const std::shared_ptr<ISpawnAreaSegment>> spawnSegments) override;
    IUnit* TrySpawnDriver(ICarAI* car) override;
    void Insert(IUnit* unit) override;
    void Remove(IUnit* unit) override;
    void Clear();

private:
    void RemoveNpcFromArea(ICityCrowdStopArea* stopArea);

    ICityCrowdSpawner* _spawner;
    ICityCrowdStopAreaStorage* _stopAreaStorage;
    std::vector<Ref<IUnit>> _units;
};

}  // namespace game
