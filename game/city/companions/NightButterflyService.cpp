/*
 * Joins the spawner and the street unit bookkeeping behind one service. Spawning, inserting,
 * releasing and removing go to StreetUnits, which is built on the same spawner, and so do
 * Initialize and Dispose. Only the number of hired people is read straight from the spawner.
 */
#include "engine/container/EntryPoints.h"
#include "engine/container/Implements.h"
#include "game/city/companions/INightButterflyService.h"
#include "game/city/companions/NightButterflySpawner.h"
#include "game/city/crowd/ICityCrowdService.h"
#include "game/common/Binding.h"

namespace game {
namespace {

class NightButterflyService final : public Implements<INightButterflyService, IInitializable, IDisposable> {
public:
    NightButterflyService(INightButterflySpawner* spawner, ICityCrowdStopAreaStorage* stopAreaStorage)
        : _spawner(spawner), _units(spawner, stopAreaStorage) {}
    void Initialize() override { _units.Initialize(); }
    void Dispose() override { _units.Dispose(); }

    IReadOnlyReactiveProperty<int>& HiredAmount() override { return _spawner->HiredAmount(); }
    IUnit* TrySpawn(std::span<const std::shared_ptr<ISpawnAreaSegment>> spawnSegments, bool isCovered) override {
        return _units.TrySpawn(spawnSegments, isCovered);
    }
    void Insert(IUnit* unit) override { _units.Insert(unit); }
    void Release(IUnit* unit) override { _units.Release(unit); }
    void Remove(IUnit* unit) override { _units.Remove(unit); }

private:
    // Must be the spawner that _units works with, or HiredAmount would count other people than
    // those spawned here.
    INightButterflySpawner* _spawner;
    StreetUnits _units;
};

}  // namespace

BINDING(NightButterflyService) { builder.BindInterfacesTo<NightButterflyService>(); }

}  // namespace game
