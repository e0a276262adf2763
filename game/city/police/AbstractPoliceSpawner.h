#pragma once
#include <exception>
#include <utility>

#include "engine/base/Log.h"
#include "engine/base/Random.h"
#include "engine/container/Implements.h"
#include "game/city/police/PoliceCategoryConfig.h"
#include "game/city/police/PoliceEntities.h"
#include "game/city/police/PoliceSpawners.h"
#include "game/units/factory/BaseNpcBlueprint.h"
#include "game/units/factory/IUnitFactory.h"
#include "game/units/factory/NpcInitializeActions.h"

namespace game {

class IAsyncPoolFactory;
class ICarPool;
class ICarTrafficService;
class ICrimeStarsSystem;
class IDynamicObjectsService;
class IPlayerProvider;
class IPoliceSpawnPointsProvider;
class IRoadsSystemService;

/// The services that spawners may need.
struct PoliceSpawnerServices {
    IPoliceSystemConfigurations* Configurations;
    IPoliceCategoryConfig* CategoryConfig;
    IUnitFactory* UnitFactory;
    ICarPool* CarPool;
    ICarTrafficService* TrafficService;
    IDynamicObjectsService* DynamicObjects;
    IPoliceWaveStorage* WaveStorage;
    IPoliceEntityRegistry* EntityRegistry;
    IPoliceSpawnPointsProvider* SpawnPointsProvider;
    IPlayerProvider* PlayerProvider;
    IRoadsSystemService* RoadsSystemService;
    IAsyncPoolFactory* PoolFactory;
    ICrimeStarsSystem* CrimeStarsSystem;
};

template <class Config> class AbstractPoliceSpawner : public Implements<IPoliceSpawner> {
public:
    AbstractPoliceSpawner(std::shared_ptr<Config> config, const PoliceSpawnerServices& services)
        : Services(services), _config(std::move(config)) {
        _npcBlueprint.AddAction(std::make_shared<EnableNpcInitializeAction>(true))
            .AddAction(std::make_shared<SetActiveNpcInitializeAction>(true));
    }
    int PriorityWeight() const override { return _config->PriorityWeight(); }
    bool TryUpdateConfig(const std::shared_ptr<IPoliceSpawnerConfig>& config) override {
        auto own = std::dynamic_pointer_cast<Config>(config);
        if (own == nullptr) return false;
        _config = std::move(own);
        return true;
    }
    Task<> DisableAsync() override { co_return; }  // police already there stay

protected:
    const Config& Settings() const { return *_config; }
    const IPoliceWaveComposition& Missing() const { return Services.WaveStorage->DiffComposition(); }
    int MissingOfficers(const PoliceCategoryId& category) const {
        const int* missing = Missing().Units().Find(category);
        return missing == nullptr ? 0 : *missing;
    }
    int MissingOfficers() const {  // of all categories
        int missing = 0;
        for (const auto& [category, amount] : Missing().Units().Items()) missing += amount;
        return missing;
    }
    IUnit* SpawnPoliceman(const PoliceCategoryId& category, Vector3 place, Quaternion rotation = {1, 0, 0, 0}) {
        _npcBlueprint.SetUnit(Random::OneOf(Services.CategoryConfig->GetUnits(category)))
            .SetPositionAndRotation(place, rotation);
        IUnit* officer = Services.UnitFactory->SpawnNpc(_npcBlueprint);
        Services.EntityRegistry->Register(officer, category);
        return officer;
    }

    /// If spawning fails, only this one is missing. False: it failed.
    template <class Spawn> static bool TryBring(Spawn spawn) {
        try {
            spawn();
            return true;
        } catch (const std::exception&) {
            Log::Exception(std::current_exception(), "AbstractPoliceSpawner");
            return false;
        }
    }

    const PoliceSpawnerServices Services;

private:
    std::shared_ptr<Config> _config;
    BaseNpcBlueprint _npcBlueprint;
};

// There is a spawner for each kind of configuration.
std::shared_ptr<IPoliceSpawner> MakeSpawner(std::shared_ptr<PoliceUnitSpawnerConfig> config,
                                            const PoliceSpawnerServices& services);
std::shared_ptr<IPoliceSpawner> MakeSpawner(std::shared_ptr<PoliceCarSpawnerConfig> config,
                                            const PoliceSpawnerServices& services);
std::shared_ptr<IPoliceSpawner> MakeSpawner(std::shared_ptr<PoliceBlockPostSpawnerConfig> config,
                                            const PoliceSpawnerServices& services);
std::shared_ptr<IPoliceSpawner> MakeSpawner(std::shared_ptr<PoliceHelicopterSpawnerConfig> config,
                                            const PoliceSpawnerServices& services);

}  // namespace game
