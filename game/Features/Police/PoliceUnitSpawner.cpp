#include <algorithm>
#include <utility>
#include <vector>

#include "engine/base/Errors.h"
#include "engine/base/Random.h"
#include "engine/container/Implements.h"
#include "game/Features/Police/PoliceCategoryConfig.h"
#include "game/Features/Police/PoliceEntities.h"
#include "game/Features/Police/PoliceSpawnPoints.h"
#include "game/Features/Police/PoliceSpawners.h"
#include "game/Infrastructure/Installers/Binding.h"
#include "game/Units/AI/NpcNavmeshUtility.h"
#include "game/Units/CoreUnit/IUnit.h"
#include "game/Units/CoreUnit/State/IUnitState.h"
#include "game/Units/Factory/BaseNpcBlueprint.h"
#include "game/Units/Factory/IUnitFactory.h"
#include "game/Units/Factory/NpcInitializeActions.h"
#include "game/Units/Player/IPlayerProvider.h"
#include "game/Vehicles/IVehicle.h"

namespace game {

DESCRIBE_DERIVED(PoliceUnitSpawnerConfig, AbstractPoliceSpawnerConfig, npcSpawnLimit)

namespace {

/// Officers on foot, behind the player. They don't come while he drives fast.
class PoliceUnitSpawner final : public Implements<IPoliceSpawner> {
public:
    PoliceUnitSpawner(std::shared_ptr<PoliceUnitSpawnerConfig> spawnerConfig,
                      IPoliceSystemConfigurations* configurations, IPoliceCategoryConfig* categoryConfig,
                      IUnitFactory* unitFactory, IPlayerProvider* playerProvider, IPoliceWaveStorage* waveStorage,
                      IPoliceEntityRegistry* entityRegistry, IPoliceSpawnPointsProvider* spawnPointsProvider)
        : _spawnerConfig(std::move(spawnerConfig)),
          _configurations(configurations),
          _categoryConfig(categoryConfig),
          _unitFactory(unitFactory),
          _playerProvider(playerProvider),
          _waveStorage(waveStorage),
          _entityRegistry(entityRegistry),
          _spawnPointsProvider(spawnPointsProvider) {
        _npcBlueprint.AddAction(std::make_shared<EnableNpcInitializeAction>(true))
            .AddAction(std::make_shared<SetActiveNpcInitializeAction>(true));
    }
    int PriorityWeight() const override { return _spawnerConfig->PriorityWeight(); }
    bool TryUpdateConfig(const std::shared_ptr<IPoliceSpawnerConfig>& config) override {
        auto own = std::dynamic_pointer_cast<PoliceUnitSpawnerConfig>(config);
        if (own == nullptr) return false;
        _spawnerConfig = std::move(own);
        return true;
    }
    Task<bool> TrySpawnAsync(CancellationToken) override { co_return TrySpawn(); }
    Task<> DisableAsync() override { co_return; }

private:
    bool TrySpawn() {
        const IUnit* player = _playerProvider->Player();
        if (player == nullptr || _waveStorage->DiffComposition().Units().IsEmpty()) return false;
        const IVehicle* vehicle = player->State()->CurrentVehicle();
        if (vehicle != nullptr && vehicle->Speed() > _configurations->MinSpeedForSpawnBlockPost()) return false;

        // A copy: each officer that is registered changes what is missing.
        std::vector<PoliceCategoryId> officers;
        const auto limit = static_cast<std::size_t>(std::max(_spawnerConfig->npcSpawnLimit, 0));
        for (const auto& [category, amount] : _waveStorage->DiffComposition().Units().Items()) {
            for (int i = 0; i < amount && officers.size() < limit; ++i) officers.push_back(category);
        }
        std::vector<Vector3> places;
        _spawnPointsProvider->WritePositionsForUnits(places, static_cast<int>(officers.size()));
        for (const PoliceCategoryId& category : officers) {
            if (places.empty()) break;
            const auto place = places.begin() + Random::Range(0, static_cast<int>(places.size()));
            _entityRegistry->Register(SpawnPoliceman(category, *place), category);
            places.erase(place);
        }
        return true;
    }
    IUnit* SpawnPoliceman(const PoliceCategoryId& category, Vector3 place) {
        constexpr float SampleRadius = 12;
        // The free way may end in a house: nobody could get out of there.
        const Vector3 ground = NpcNavmeshUtility::TryGetPositionOnWalkableSurface(place, SampleRadius).value_or(place);
        _npcBlueprint.SetUnit(Random::OneOf(_categoryConfig->GetUnits(category)))
            .SetPositionAndRotation(ground, Quaternion{1, 0, 0, 0});
        return _unitFactory->SpawnNpc(_npcBlueprint);
    }

    std::shared_ptr<PoliceUnitSpawnerConfig> _spawnerConfig;
    IPoliceSystemConfigurations* _configurations;
    IPoliceCategoryConfig* _categoryConfig;
    IUnitFactory* _unitFactory;
    IPlayerProvider* _playerProvider;
    IPoliceWaveStorage* _waveStorage;
    IPoliceEntityRegistry* _entityRegistry;
    IPoliceSpawnPointsProvider* _spawnPointsProvider;
    BaseNpcBlueprint _npcBlueprint;
};

class PoliceSpawnerFactory final : public Implements<IPoliceSpawnerFactory> {
public:
    PoliceSpawnerFactory(IPoliceSystemConfigurations* configurations, IPoliceCategoryConfig* categoryConfig,
                         IUnitFactory* unitFactory, IPoliceWaveStorage* waveStorage,
                         IPoliceEntityRegistry* entityRegistry, IPoliceSpawnPointsProvider* policeSpawnPointsProvider,
                         IPlayerProvider* playerProvider)
        : _configurations(configurations),
          _categoryConfig(categoryConfig),
          _unitFactory(unitFactory),
          _waveStorage(waveStorage),
          _entityRegistry(entityRegistry),
          _policeSpawnPointsProvider(policeSpawnPointsProvider),
          _playerProvider(playerProvider) {}
    std::shared_ptr<IPoliceSpawner> Create(const std::shared_ptr<IPoliceSpawnerConfig>& config) override {
        if (auto units = std::dynamic_pointer_cast<PoliceUnitSpawnerConfig>(config)) {
            return std::make_shared<PoliceUnitSpawner>(units, _configurations, _categoryConfig, _unitFactory,
                                                       _playerProvider, _waveStorage, _entityRegistry,
                                                       _policeSpawnPointsProvider);
        }
        throw ArgumentOutOfRangeError("config");
    }

private:
    IPoliceSystemConfigurations* _configurations;
    IPoliceCategoryConfig* _categoryConfig;
    IUnitFactory* _unitFactory;
    IPoliceWaveStorage* _waveStorage;
    IPoliceEntityRegistry* _entityRegistry;
    IPoliceSpawnPointsProvider* _policeSpawnPointsProvider;
    IPlayerProvider* _playerProvider;
};

}  // namespace

BINDING(PoliceSpawnerFactory) { builder.BindInterfacesTo<PoliceSpawnerFactory>(); }

}  // namespace game
