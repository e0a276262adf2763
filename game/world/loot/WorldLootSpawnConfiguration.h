/*
 * Gives read access to the loot spawn places of all lists as if they were one. The constructor
 * does the merging, and the lookups afterwards change nothing.
 */
#pragma once
#include <vector>

#include "engine/container/Implements.h"
#include "game/world/loot/WorldLootSpawnConfigsSet.h"

namespace game {

class IWorldLootSpawnConfiguration {
public:
    virtual ~IWorldLootSpawnConfiguration() = default;
    virtual std::span<const WorldLootSpawnConfig* const> SpawnConfigs() const = 0;
    // nullptr: none
    virtual const WorldLootSpawnConfig* FindSpawnConfig(const MissionPointId& spawnPoint) const = 0;
    virtual const MissionPointConfig* FindPosition(const MissionPointId& spawnPoint) const = 0;
};

/// The places of all lists in order.
class WorldLootSpawnConfiguration final : public Implements<IWorldLootSpawnConfiguration> {
public:
    explicit WorldLootSpawnConfiguration(WorldLootSpawnConfigsSet* configsSet);
    // The span views the member vector, so it is valid only as long as this object.
    std::span<const WorldLootSpawnConfig* const> SpawnConfigs() const override { return _spawnConfigs; }
    const WorldLootSpawnConfig* FindSpawnConfig(const MissionPointId& spawnPoint) const override;
    const MissionPointConfig* FindPosition(const MissionPointId& spawnPoint) const override {
        return _points.Find(spawnPoint);
    }

private:
    // Not owned: they point into the lists given to the constructor.
    std::vector<const WorldLootSpawnConfig*> _spawnConfigs;
    // Copies of the points, unlike the configs above.
    MissionPositionsSetConfig _points;
};

}  // namespace game
