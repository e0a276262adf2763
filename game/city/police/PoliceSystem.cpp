#include <algorithm>
#include <exception>
#include <utility>
#include <vector>

#include <glm/geometric.hpp>

#include "engine/base/Errors.h"
#include "engine/base/Geometry.h"
#include "engine/base/Log.h"
#include "engine/base/Subscription.h"
#include "engine/container/EntryPoints.h"
#include "engine/container/Implements.h"
#include "engine/loop/Clock.h"
#include "engine/loop/Waits.h"
#include "game/city/police/PoliceEntities.h"
#include "game/city/police/PoliceSpawners.h"
#include "game/common/Binding.h"
#include "game/common/EnumerableExtensions.h"
#include "game/common/INeedInitialize.h"
#include "game/common/configs/ConfigProviderService.h"
#include "game/common/log/DevLogs.h"
#include "game/common/random/RandomServiceProvider.h"
#include "game/metagame/configuration/IGameFeaturesConfiguration.h"
#include "game/metagame/configuration/data/GameConfig.h"
#include "game/units/IUnit.h"
#include "game/units/body/IUnitBody.h"
#include "game/units/minds/sensors/ICrimeStarsSystem.h"
#include "game/units/player/IPlayerProvider.h"
#include "game/units/state/IUnitState.h"
#include "game/vehicles/IVehicle.h"

namespace game {

struct IPoliceSystem {
    virtual ~IPoliceSystem() = default;
};
class IPoliceSpawnerManager {
public:
    virtual ~IPoliceSpawnerManager() = default;
    virtual void ActivateSpawners(const PoliceWaveConfig& config) = 0;
    virtual void DisableAll() = 0;
};
class IPoliceDespawnManager {
public:
    virtual ~IPoliceDespawnManager() = default;
    virtual void Stop() = 0;
    virtual void Start() = 0;
};

namespace {

class PoliceWaveStorage final : public Implements<IPoliceWaveStorage, IInitializable> {
public:
    explicit PoliceWaveStorage(IPoliceEntityProvider* entityProvider) : _entityProvider(entityProvider) {}
    void Initialize() override {
        _updates = _entityProvider->OnUpdateComposition().Subscribe({this, &PoliceWaveStorage::UpdateDiff});
    }
    const IPoliceWaveComposition& DiffComposition() const override { return _diff; }
    void SetWaveTargetComposition(const IPoliceWaveComposition& composition) override {
        _targetComposition = &composition;
        UpdateDiff();
    }

private:
    using Counts = OrderedMap<PoliceCategoryId, int>;
    static void Subtract(const Counts& target, const Counts& current, Counts& diff) {
        diff.Clear();
        for (const auto& [category, wanted] : target.Items()) {
            const int* known = current.Find(category);
            const int missing = wanted - (known == nullptr ? 0 : *known);
            if (missing > 0) diff[category] = missing;
        }
    }
    void UpdateDiff() {
        if (_targetComposition == nullptr) return;
        const IPoliceWaveComposition& current = _entityProvider->CurrentComposition();
        Subtract(_targetComposition->Cars(), current.Cars(), _diff.carsConfig);
        Subtract(_targetComposition->Units(), current.Units(), _diff.unitsConfig);
        Subtract(_targetComposition->BlockPosts(), current.BlockPosts(), _diff.blockPosts);
        Subtract(_targetComposition->Helicopters(), current.Helicopters(), _diff.helicopters);
    }

    IPoliceEntityProvider* _entityProvider;
    Subscription _updates;
    const IPoliceWaveComposition* _targetComposition = nullptr;
    PoliceWaveCompositionConfig _diff;
};

/// Has one spawner for each kind in the wave; now and then one of them has its turn. Police only come while they know
/// where the player is, so a player who has got away can hide.
class PoliceSpawnerManager final : public Implements<IPoliceSpawnerManager, IDisposable> {
public:
    PoliceSpawnerManager(IPoliceSpawnerFactory* spawnerFactory, IPoliceReserve* reserve,
                         ICrimeStarsSystem* crimeStarsSystem)
        : _spawnerFactory(spawnerFactory), _reserve(reserve), _crimeStarsSystem(crimeStarsSystem) {}
    void Dispose() override { _cts.Cancel(); }
    void ActivateSpawners(const PoliceWaveConfig& config) override {
        _cts.Cancel();
        const std::vector<std::shared_ptr<IPoliceSpawner>> former = std::exchange(_spawners, {});
        for (const auto& spawner : former) {
            const bool isWanted = std::any_of(config.spawners.begin(), config.spawners.end(),
                                              [&](const auto& each) { return spawner->TryUpdateConfig(each); });
            if (isWanted) {
                _spawners.push_back(spawner);
            } else {
                spawner->DisableAsync().Forget();
            }
        }
        for (const auto& each : config.spawners) {
            const bool isTaken = std::any_of(_spawners.begin(), _spawners.end(),
                                             [&](const auto& spawner) { return spawner->TryUpdateConfig(each); });
            if (!isTaken) _spawners.push_back(_spawnerFactory->Create(each));
        }
        _cts = CancellationSource();
        SpawnLoop(config.PoliceFirstWaveDelay, config.SpawnFrequency, _cts.Token()).Forget();
    }
    void DisableAll() override {
        _cts.Cancel();
        for (const auto& spawner : std::exchange(_spawners, {})) spawner->DisableAsync().Forget();
    }

private:
    Task<> SpawnLoop(float firstDelay, float frequency, CancellationToken token) {
        if (const bool isCancelled = co_await Quiet(Seconds{firstDelay, token})) co_return;
        co_await RequestSpawn(token);
        while (const bool goesOn = !co_await Quiet(Seconds{frequency, token})) co_await RequestSpawn(token);
    }
    Task<> RequestSpawn(CancellationToken token) {
        constexpr float TrailTime = 9;  // s until the trail is cold
        if (Clock::Time() > _crimeStarsSystem->LastNoticeTime() + TrailTime) co_return;
        _reserve->CallIn();
        std::vector<std::shared_ptr<IPoliceSpawner>> order;
        for (const std::shared_ptr<IPoliceSpawner>* spawner : EnumerableExtensions::SelectWeightedRandom(
                 _spawners, [](const auto& each) { return each->PriorityWeight(); },
                 RandomServiceProvider::GetDefault(), static_cast<int>(_spawners.size()))) {
            order.push_back(*spawner);
        }
        for (const auto& spawner : order) {
            if (token.IsCancelled()) co_return;
            try {
                if (const bool isSent = co_await spawner->TrySpawnAsync(token)) co_return;
            } catch (const std::exception&) {
                Log::Exception(std::current_exception(), "PoliceSpawnerManager");  // the others still come
            }
        }
    }

    IPoliceSpawnerFactory* _spawnerFactory;
    IPoliceReserve* _reserve;
    ICrimeStarsSystem* _crimeStarsSystem;
    std::vector<std::shared_ptr<IPoliceSpawner>> _spawners;
    CancellationSource _cts;
};

/// Police too far behind the player give up. Officers on foot left behind by a driving player return to the city, and
/// others come by car instead.
class PoliceDespawnManager final : public Implements<IPoliceDespawnManager, IDisposable> {
public:
    PoliceDespawnManager(IPoliceSystemConfigurations* configurations, IPoliceEntityProvider* entityProvider,
                         IPlayerProvider* playerProvider)
        : _configurations(configurations), _entityProvider(entityProvider), _playerProvider(playerProvider) {}
    void Dispose() override { Stop(); }
    void Stop() override {
        _cts.Cancel();
        _isRunning = false;
    }
    void Start() override {
        if (_isRunning) return;
        _isRunning = true;
        _cts = CancellationSource();
        CheckLoop(_cts.Token()).Forget();
    }

private:
    Task<> CheckLoop(CancellationToken token) {
        const float distance = _configurations->DespawnDistance();
        while (const bool goesOn = !co_await Quiet(Seconds{1, token})) {
            const IUnit* player = _playerProvider->Player();
            if (player == nullptr) continue;
            const Vector3 centre = player->Body()->Position();
            const std::vector<std::shared_ptr<IPoliceEntity>> entities = _entityProvider->EntitySet();
            for (auto entity = entities.rbegin(); entity != entities.rend(); ++entity) {
                const Vector3 way = (*entity)->Position() - centre;
                const bool isFar = glm::dot(way, way) >= distance * distance;
                if (!isFar && !((*entity)->IsOnFoot() && IsLeftBehind(*player, way))) continue;
                try {
                    isFar ? (*entity)->Despawn() : (*entity)->Deactivate();
                } catch (const std::exception&) {
                    Log::Exception(std::current_exception(), "PoliceDespawnManager");
                }
            }
        }
    }

    bool IsLeftBehind(const IUnit& player, Vector3 way) const {
        constexpr float OutOfReach = 45;  // m
        const IVehicle* vehicle = player.State()->InVehicle() ? player.State()->CurrentVehicle() : nullptr;
        return vehicle != nullptr && vehicle->SpeedSigned() > _configurations->MinSpeedForSpawnBlockPost() &&
               glm::dot(way, way) > OutOfReach * OutOfReach && glm::dot(way, vehicle->Forward()) < 0;
    }

    IPoliceSystemConfigurations* _configurations;
    IPoliceEntityProvider* _entityProvider;
    IPlayerProvider* _playerProvider;
    CancellationSource _cts;
    bool _isRunning = false;
};

/// Sends police after the player: the more stars, the more police.
class PoliceSystem final : public Implements<IPoliceSystem, INeedInitialize, IDisposable> {
public:
    PoliceSystem(IPoliceSystemConfigurations* configurations, IGameFeaturesConfiguration* gameFeaturesConfiguration,
                 ICrimeStarsSystem* crimeStarsSystem, IPoliceSpawnerManager* spawnerManager,
                 IPoliceWaveStorage* waveStorage, IPoliceDespawnManager* despawnManager,
                 IPoliceEntityProvider* entityProvider, IConfigProviderService* configProvider)
        : _configurations(configurations),
          _gameFeaturesConfiguration(gameFeaturesConfiguration),
          _crimeStarsSystem(crimeStarsSystem),
          _spawnerManager(spawnerManager),
          _waveStorage(waveStorage),
          _despawnManager(despawnManager),
          _entityProvider(entityProvider),
          _configProvider(configProvider) {}
    void Initialize() override {
        _wavesSet = &FindWaves();
        _disposable = _crimeStarsSystem->CurrentStarsAmount().Subscribe({this, &PoliceSystem::StarsAmountChanged});
    }
    void Dispose() override { _disposable = {}; }

private:
    /// The id may be set remotely, and unknown to this version: then its own waves are used.
    const PoliceWaveSetConfig& FindWaves() const {
        try {
            return _configurations->GetWaveSet(_gameFeaturesConfiguration->PoliceWaveId());
        } catch (const KeyNotFoundError& error) {
            DevLogs::LogError(error.what());
            return _configurations->GetWaveSet(_configProvider->Get<GameConfig>()->GameFeatures.PoliceWaveId);
        }
    }
    void StarsAmountChanged(const int& amount) {
        if (amount > 0) {
            const PoliceWaveConfig& wave = _wavesSet->GetConfig(amount);
            _waveStorage->SetWaveTargetComposition(wave.composition);
            _spawnerManager->ActivateSpawners(wave);
            _despawnManager->Start();
            return;
        }
        _spawnerManager->DisableAll();
        _despawnManager->Stop();
        const std::vector<std::shared_ptr<IPoliceEntity>> entities = _entityProvider->EntitySet();
        for (auto entity = entities.rbegin(); entity != entities.rend(); ++entity) (*entity)->Deactivate();
    }

    IPoliceSystemConfigurations* _configurations;
    IGameFeaturesConfiguration* _gameFeaturesConfiguration;
    ICrimeStarsSystem* _crimeStarsSystem;
    IPoliceSpawnerManager* _spawnerManager;
    IPoliceWaveStorage* _waveStorage;
    IPoliceDespawnManager* _despawnManager;
    IPoliceEntityProvider* _entityProvider;
    IConfigProviderService* _configProvider;
    const PoliceWaveSetConfig* _wavesSet = nullptr;
    Subscription _disposable;
};

}  // namespace

BINDING(PoliceWaveStorage) { builder.BindInterfacesTo<PoliceWaveStorage>(); }
BINDING(PoliceSpawnerManager) { builder.BindInterfacesTo<PoliceSpawnerManager>(); }
BINDING(PoliceDespawnManager) { builder.BindInterfacesTo<PoliceDespawnManager>(); }
BINDING(PoliceSystem) { builder.BindInterfacesTo<PoliceSystem>(); }

}  // namespace game
