/*
 * Pairs a manager, which holds the spawners of a scene, with a spawner that looks after the loot
 * of one place. The manager has a handler for loaded scenes, and a spawner reports taken loot
 * through the delegate it was built with. A spawner keeps references to its config and services
 * rather than copies, so these must outlive it.
 */
#pragma once
#include <memory>
#include <vector>

#include "engine/base/Delegate.h"
#include "engine/base/Ref.h"
#include "engine/base/Subscription.h"
#include "engine/container/EntryPoints.h"
#include "engine/container/Implements.h"
#include "engine/loop/Routine.h"
#include "game/common/INeedInitialize.h"

namespace engine {
class SceneObject;
}

namespace game {
using namespace engine;

class CollectableAdIndicator;
class CollectableLoot;
class ICollectableStatic;
class IConditionFactory;
class IPersistentCollectableService;
class ISignalObservable;
class ISpawnLootManager;
class ITimeService;
class IWorldLootSpawnConfiguration;
struct MissionPointConfig;
struct SceneLoadedSignal;
struct WorldLootSpawnConfig;

/// Spawns loot at one place, and again some time after it was taken.
class CollectableStaticSpawner : public Lifetime {
public:
    CollectableStaticSpawner(const WorldLootSpawnConfig& config, const MissionPointConfig& point,
                             ISpawnLootManager& spawnLootManager, IConditionFactory& conditionFactory,
                             Delegate<void(const WorldLootSpawnConfig&)> onCollected);
    ~CollectableStaticSpawner();
    // Takes a remaining delay, whereas the saved states hold a point in play time. A
    // GlobalSpawnTime of 500 at play time 440 corresponds to a delay of 60.
    void Spawn(float delaySeconds);  // real time

private:
    Routine SpawnLater(float seconds);
    void SpawnNow();
    void Refresh(ICollectableStatic* collectable);

    const WorldLootSpawnConfig& _config;
    ISpawnLootManager& _spawnLootManager;
    IConditionFactory& _conditionFactory;
    // Passes the config along, so the receiver can tell which place was emptied without knowing
    // the spawner.
    Delegate<void(const WorldLootSpawnConfig&)> _onCollected;
    // A member, so that a pending wait can outlast the call that started it.
    Routine _waiting;
    Ref<SceneObject> _spawnPoint;
    Ref<CollectableLoot> _loot;
    Subscription _collecting;
    Ref<CollectableAdIndicator> _adIndicator;  // over loot that isn't free
};

/// The loot of the current scene.
class CollectableStaticManager final : public Implements<INeedInitialize, IDisposable> {
public:
    CollectableStaticManager(IWorldLootSpawnConfiguration* spawnConfiguration, ISignalObservable* signalObservable,
                             ISpawnLootManager* spawnLootManager, ITimeService* timeService,
                             IPersistentCollectableService* persistentCollectableService,
                             IConditionFactory* conditionFactory);
    ~CollectableStaticManager();
    void Initialize() override;
    void Dispose() override;

private:
    void OnSceneLoaded(const SceneLoadedSignal& signal);
    // Fits the delegate of the spawner's constructor, and its argument is what the persistent
    // service's RefreshSpawner takes.
    void OnCollected(const WorldLootSpawnConfig& config);

    IWorldLootSpawnConfiguration& _spawnConfiguration;
    ISignalObservable& _signalObservable;
    ISpawnLootManager& _spawnLootManager;
    ITimeService& _timeService;
    IPersistentCollectableService& _persistentCollectableService;
    IConditionFactory& _conditionFactory;
    Subscription _sceneLoaded;
    std::vector<std::shared_ptr<CollectableStaticSpawner>> _spawners;
};

}  // namespace game
