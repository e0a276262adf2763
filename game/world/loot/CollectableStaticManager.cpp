/*
 * Keeps loot at fixed places in the world and brings it back after collection. On each scene load
 * the manager makes one spawner for every stored state that has a finite spawn time, a config and
 * a position. Each spawner waits out the remaining time, spawns random content and, on collection,
 * schedules the next spawn and reports back through its delegate. The manager passes that report
 * to the persistent service, whose states are read at the next scene load.
 */
#include "game/world/loot/CollectableStaticManager.h"

#include <cmath>

#include "engine/base/Log.h"
#include "engine/base/Owned.h"
#include "engine/loop/Waits.h"
#include "engine/scene/SceneObject.h"
#include "game/common/AssertUtils.h"
#include "game/common/Binding.h"
#include "game/common/pools/PoolsStorage.h"
#include "game/common/random/RandomUtility.h"
#include "game/common/signals/ISignalObservable.h"
#include "game/common/signals/Signals.h"
#include "game/common/statistics/Analytics.h"
#include "game/common/time/ITimeService.h"
#include "game/metagame/core/Contents.h"
#include "game/metagame/state/InventoryStates.h"
#include "game/world/loot/ISpawnLootManager.h"
#include "game/world/loot/PersistentWorldLootSpawnService.h"
#include "game/world/loot/StaticCollectables.h"
#include "game/world/loot/WorldLootSpawnConfiguration.h"

namespace game {

BINDING(CollectableStaticManager) { builder.BindInterfacesTo<CollectableStaticManager>(); }

// ---- a single place

CollectableStaticSpawner::CollectableStaticSpawner(const WorldLootSpawnConfig& config, const MissionPointConfig& point,
                                                   ISpawnLootManager& spawnLootManager,
                                                   IConditionFactory& conditionFactory,
                                                   Delegate<void(const WorldLootSpawnConfig&)> onCollected)
    : _config(config),
      _spawnLootManager(spawnLootManager),
      _conditionFactory(conditionFactory),
      _onCollected(std::move(onCollected)),
      _spawnPoint(SceneObject::Create("CollectableSpawnerPosition_" + point.id)) {
    // The point outlives scene changes, so the destructor has to destroy it.
    _spawnPoint->KeepAcrossScenes();
    _spawnPoint->GetTransform().SetPose(point.Position(), point.Rotation());
}

CollectableStaticSpawner::~CollectableStaticSpawner() {
    // Stopped first, so that no spawn can follow while the rest is being taken down.
    _waiting.Stop();
    if (_adIndicator) _adIndicator->ReturnElement();
    if (_loot && _loot->IsSetToCollect()) {
        _onCollected(_config);  // it is flying to the player, who already has the reward
    } else if (_loot) {
        _loot->Release();
    }
    if (_spawnPoint) _spawnPoint->Destroy();
}

void CollectableStaticSpawner::Spawn(float delaySeconds) {
    // A delay of zero, below zero or up to a millisecond spawns within this call; a longer one
    // replaces the wait already running.
    if (delaySeconds <= 0.001f) {
        SpawnNow();
        return;
    }
    _waiting.Stop();
    _waiting = SpawnLater(delaySeconds);
    _waiting.Start(*this);
}
Routine CollectableStaticSpawner::SpawnLater(float seconds) {
    co_await RealSeconds{seconds};
    SpawnNow();
}

void CollectableStaticSpawner::SpawnNow() {
    const SpawnContent& content = RandomUtility::GetRandom(_config.Contents);
    // The condition is tested when the loot is due and not when the wait begins. If it fails, the
    // place stays empty until Spawn is called again; an empty mission tag means no test.
    if (_config.SpawnCondition && !_config.SpawnCondition->missionTag.empty() &&
        !_conditionFactory.Create(*_config.SpawnCondition)->IsPassed()) {
        return;
    }
    _loot = StaticCollectables::Spawn(_spawnLootManager, content.Content.get(), &_spawnPoint->GetTransform(),
                                      content.IsFree);
    if (!_loot) return;
    // The reference cast throws if the loot is not an ICollectableStatic.
    _collecting =
        dynamic_cast<ICollectableStatic&>(*_loot).OnCollected().Subscribe({this, &CollectableStaticSpawner::Refresh});
    // Free content gets no indicator, nor does other content while there is no pools storage.
    if (content.IsFree || !PoolsStorage::Instance()) return;
    _adIndicator = PoolsStorage::Instance()->RetrieveElement<CollectableAdIndicator>(
        "CollectableAdIndicator", [this](CollectableAdIndicator* indicator) {
            indicator->GetTransform().SetPosition(_spawnPoint->GetTransform().Position());
        });
}

void CollectableStaticSpawner::Refresh(ICollectableStatic*) {
    _collecting.End();
    // The reward has to be read before _loot is cleared below.
    if (dynamic_cast<const WeaponContent*>(_loot->Reward().get()) &&
        _config.SpawnPointId == MissionPointId(CollectableStaticWeapon::SecretSpawnConfigId)) {
        Analytics::SecretFound();
    }
    // Loot and indicator are cleared before Spawn, since a RefreshTime of 0 spawns the next loot
    // within that call and can fill both fields again.
    _loot = nullptr;
    if (_adIndicator) _adIndicator->ReturnElement();
    _adIndicator = nullptr;
    Spawn(_config.RefreshTime);
    _onCollected(_config);
}

// ---- all places

CollectableStaticManager::CollectableStaticManager(IWorldLootSpawnConfiguration* spawnConfiguration,
                                                   ISignalObservable* signalObservable,
                                                   ISpawnLootManager* spawnLootManager, ITimeService* timeService,
                                                   IPersistentCollectableService* persistentCollectableService,
                                                   IConditionFactory* conditionFactory)
    : _spawnConfiguration(AssertUtils::NotNull(spawnConfiguration, "spawnConfiguration")),
      _signalObservable(AssertUtils::NotNull(signalObservable, "signalObservable")),
      _spawnLootManager(AssertUtils::NotNull(spawnLootManager, "spawnLootManager")),
      _timeService(AssertUtils::NotNull(timeService, "timeService")),
      _persistentCollectableService(AssertUtils::NotNull(persistentCollectableService, "persistentCollectableService")),
      _conditionFactory(AssertUtils::NotNull(conditionFactory, "conditionFactory")) {}
CollectableStaticManager::~CollectableStaticManager() = default;

void CollectableStaticManager::Initialize() {
    _sceneLoaded = _signalObservable.Listen<SceneLoadedSignal>({this, &CollectableStaticManager::OnSceneLoaded});
}
void CollectableStaticManager::Dispose() {
    _sceneLoaded.End();
    _spawners.clear();
}

void CollectableStaticManager::OnSceneLoaded(const SceneLoadedSignal&) {
    // Runs before the states are read, since a destroyed spawner with loot in flight still reports
    // its collection to the persistent service.
    _spawners.clear();  // otherwise each load would add another spawner to every place
    for (const std::shared_ptr<WorldLootSpawnState>& state : _persistentCollectableService.WorldLootSpawnStates()) {
        // An infinite spawn time means this place gets no spawner.
        if (std::isinf(state->GlobalSpawnTime)) continue;
        const WorldLootSpawnConfig* config = _spawnConfiguration.FindSpawnConfig(state->SpawnPoint);
        const MissionPointConfig* point = _spawnConfiguration.FindPosition(state->SpawnPoint);
        // A state with no matching config or position is logged and skipped, so the other places
        // still load.
        if (!config || !point) {
            Log::Error("There is no place for loot named " + state->SpawnPoint.Text());
            continue;
        }
        _spawners.push_back(MakeShared<CollectableStaticSpawner>(
            *config, *point, _spawnLootManager, _conditionFactory,
            Delegate<void(const WorldLootSpawnConfig&)>{this, &CollectableStaticManager::OnCollected}));
        // With a spawn time of 500 and a playtime of 380 the loot waits 120 s; at a playtime of
        // 600 the result is -100 and it spawns at once.
        _spawners.back()->Spawn(static_cast<float>(state->GlobalSpawnTime - _timeService.GlobalPlaytime()));
    }
}

void CollectableStaticManager::OnCollected(const WorldLootSpawnConfig& config) {
    _persistentCollectableService.RefreshSpawner(config);
}

}  // namespace game
