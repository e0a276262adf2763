#pragma once
#include <string>
#include <vector>

#include "engine/container/Implements.h"
#include "engine/loop/Routine.h"
#include "game/activities/missions/stages/arena/IArenaResourceSpawner.h"
#include "game/common/Ids.h"

namespace engine {
class Transform;
}

namespace game {

class IAssetDatabase;

struct ArenaResourceSpawnerConfig {
    std::vector<GameObjectAssetId> ResourceViewSet;  // each resource gets a random one of these looks
    std::vector<std::string> CollectEffectSet;       // a random one of these plays when a resource is collected
    std::vector<Transform*> SpawnPoints;             // one resource at each
    Vector2 RespawnDelayRange{0};                    // s, minimum and maximum
    int ActiveResourceLimit = 0;                     // how many can be there at the same time
};

class ArenaResourceSpawner final : public Implements<IArenaResourceSpawner> {
public:
    ArenaResourceSpawner(ArenaResourceSpawnerConfig config, IAssetDatabase* assetDatabase,
                         IGameObjectFactory* gameObjectFactory);
    Event<IUnit*, IArenaResource*>& OnResourceCollected() override { return _onResourceCollected; }
    Event<IArenaResource*>& OnResourceSpawned() override { return _onResourceSpawned; }
    std::span<const std::shared_ptr<IArenaResource>> Resources() const override { return _arenaResources; }
    void StartSpawn() override;
    void StopSpawn() override { _updateRoutine.Stop(); }
    void Clear() override;

private:
    Routine Update();
    void Collected(IArenaResource* resource, IUnit* unit);

    ArenaResourceSpawnerConfig _config;
    IAssetDatabase& _assetDatabase;
    IGameObjectFactory& _gameObjectFactory;
    std::vector<std::shared_ptr<IArenaResource>> _arenaResources;
    Routine _updateRoutine;
    Event<IUnit*, IArenaResource*> _onResourceCollected;
    Event<IArenaResource*> _onResourceSpawned;
};

}  // namespace game
