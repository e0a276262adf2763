#include "engine/base/Errors.h"
#include "game/city/police/AbstractPoliceSpawner.h"
#include "game/common/Binding.h"

namespace game {
namespace {

class PoliceSpawnerFactory final : public Implements<IPoliceSpawnerFactory> {
public:
    PoliceSpawnerFactory(IPoliceSystemConfigurations* configurations, IPoliceCategoryConfig* categoryConfig,
                         IUnitFactory* unitFactory, ICarPool* carPool, ICarTrafficService* trafficService,
                         IDynamicObjectsService* dynamicObjects, IPoliceWaveStorage* waveStorage,
                         IPoliceEntityRegistry* entityRegistry, IPoliceSpawnPointsProvider* policeSpawnPointsProvider,
                         IPlayerProvider* playerProvider, IRoadsSystemService* roadsSystemService,
                         IAsyncPoolFactory* poolFactory, ICrimeStarsSystem* crimeStarsSystem)
        : _services{configurations,  categoryConfig,     unitFactory,
                    carPool,         trafficService,     dynamicObjects,
                    waveStorage,     entityRegistry,     policeSpawnPointsProvider,
                    playerProvider,  roadsSystemService, poolFactory,
                    crimeStarsSystem} {}
    // One permanent spawner of each kind: it has pools, and its work continues after the hunt.
    std::shared_ptr<IPoliceSpawner> Create(const std::shared_ptr<IPoliceSpawnerConfig>& config) override {
        for (const auto& spawner : _spawners) {
            if (spawner->TryUpdateConfig(config)) return spawner;
        }
        return _spawners.emplace_back(Make(config));
    }

private:
    std::shared_ptr<IPoliceSpawner> Make(const std::shared_ptr<IPoliceSpawnerConfig>& config) const {
        if (auto units = std::dynamic_pointer_cast<PoliceUnitSpawnerConfig>(config)) {
            return MakeSpawner(std::move(units), _services);
        }
        if (auto cars = std::dynamic_pointer_cast<PoliceCarSpawnerConfig>(config)) {
            return MakeSpawner(std::move(cars), _services);
        }
        if (auto blockPosts = std::dynamic_pointer_cast<PoliceBlockPostSpawnerConfig>(config)) {
            return MakeSpawner(std::move(blockPosts), _services);
        }
        if (auto helicopters = std::dynamic_pointer_cast<PoliceHelicopterSpawnerConfig>(config)) {
            return MakeSpawner(std::move(helicopters), _services);
        }
        throw ArgumentOutOfRangeError("config");
    }

    PoliceSpawnerServices _services;
    std::vector<std::shared_ptr<IPoliceSpawner>> _spawners;
};

}  // namespace

BINDING(PoliceSpawnerFactory) { builder.BindInterfacesTo<PoliceSpawnerFactory>(); }

}  // namespace game
