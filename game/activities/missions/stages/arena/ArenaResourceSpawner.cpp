/*
 * Keeps a limited number of collectables present in an arena. Starting creates one inactive
 * resource per spawn point, and a routine then ticks them each frame and activates those that are
 * due while there is room. Spawn and pick-up events of the single resources are passed on as
 * events of the spawner. Stopping ends the routine, while clearing destroys the resources.
 */
#include "game/activities/missions/stages/arena/ArenaResourceSpawner.h"

#include <algorithm>

#include "engine/base/Owned.h"
#include "engine/loop/Clock.h"
#include "engine/loop/Waits.h"
#include "game/activities/missions/stages/arena/ArenaResource.h"
#include "game/common/ListUtility.h"
#include "game/common/assets/AssetDatabase.h"
#include "game/common/assets/IGameObjectFactory.h"
#include "game/common/effects/EffectsInvoker.h"

namespace game {

ArenaResourceSpawner::ArenaResourceSpawner(ArenaResourceSpawnerConfig config, IAssetDatabase* assetDatabase,
                                           IGameObjectFactory* gameObjectFactory)
    : _config(std::move(config)), _assetDatabase(*assetDatabase), _gameObjectFactory(*gameObjectFactory) {}

// Appends to the list without emptying it, so call Clear before starting again, or each point gets
// a second resource.
void ArenaResourceSpawner::StartSpawn() {
    for (Transform* point : _config.SpawnPoints) {
        const GameObjectAssetId& look = Random::OneOf(_config.ResourceViewSet);
        SceneObject* view = _gameObjectFactory.Instantiate(_assetDatabase.GetGameObject(look));
        auto resource = MakeShared<ArenaResource>(point, view, _config.RespawnDelayRange, 1, false);
        resource->OnCollected().Add({this, &ArenaResourceSpawner::Collected});
        resource->OnSpawned().Add({this, [this](IArenaResource* spawned) { _onResourceSpawned(spawned); }});
        _arenaResources.push_back(std::move(resource));
    }
    _updateRoutine.Stop();
    _updateRoutine = Update();
    _updateRoutine.Start(*this);
}

Routine ArenaResourceSpawner::Update() {
    while (true) {
        // Counted afresh each frame, because resources are collected between passes. With a limit
        // of 3 and 2 active, one more can return in this pass.
        auto active = std::count_if(_arenaResources.begin(), _arenaResources.end(),
                                    [](const auto& resource) { return resource->IsActive(); });
        for (const std::shared_ptr<IArenaResource>& resource : _arenaResources) {
            resource->Tick(Clock::Delta());
            // TryActivate raises the spawn event inside this loop, so its listeners must not call
            // Clear or StartSpawn, which would change the list being iterated.
            if (active < _config.ActiveResourceLimit) active += resource->TryActivate() ? 1 : 0;
        }
        co_await NextFrame{};
        ListUtility::Shuffle(_arenaResources);  // otherwise, the first ones would return more often
    }
}

void ArenaResourceSpawner::Collected(IArenaResource* resource, IUnit* unit) {
    // Listeners run before the position is read for the effect, so they must not destroy the
    // resource.
    _onResourceCollected(unit, resource);
    EffectsInvoker::Request({resource->Position(), Random::OneOf(_config.CollectEffectSet)});
}

void ArenaResourceSpawner::Clear() {
    for (const std::shared_ptr<IArenaResource>& resource : _arenaResources) resource->Destroy(_gameObjectFactory);
    _arenaResources.clear();
}

}  // namespace game
