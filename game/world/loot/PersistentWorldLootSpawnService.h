#pragma once
#include <memory>
#include <span>

#include "engine/container/Implements.h"

namespace game {
using namespace engine;

class IGameStateStorage;
class ITimeService;
class IWorldLootSpawnConfiguration;
struct WorldLootSpawnConfig;
struct WorldLootSpawnState;

class IPersistentCollectableService {
public:
    virtual ~IPersistentCollectableService() = default;
    /// One state per authored place, in the same order.
    virtual std::span<const std::shared_ptr<WorldLootSpawnState>> WorldLootSpawnStates() = 0;
    virtual void RefreshSpawner(const WorldLootSpawnConfig& config) = 0;  // call when it was taken
};

/// Remembers in the saved game when each place gets new loot. The time only runs during play.
class PersistentWorldLootSpawnService final : public Implements<IPersistentCollectableService> {
public:
    PersistentWorldLootSpawnService(IGameStateStorage* gameStateStorage,
                                    IWorldLootSpawnConfiguration* spawnConfiguration, ITimeService* timeService);
    std::span<const std::shared_ptr<WorldLootSpawnState>> WorldLootSpawnStates() override;
    void RefreshSpawner(const WorldLootSpawnConfig& config) override;

private:
    void Reconcile();

    IGameStateStorage& _gameStateStorage;
    IWorldLootSpawnConfiguration& _spawnConfiguration;
    ITimeService& _timeService;
    bool _isReconciled = false;
};

}  // namespace game
