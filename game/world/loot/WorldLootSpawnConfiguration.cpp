/*
 * Flattens the configured lists into one list of spawn places and one set of points, then answers
 * lookups from them.
 */
#include "game/world/loot/WorldLootSpawnConfiguration.h"

#include "game/common/Binding.h"

namespace game {

BINDING(WorldLootSpawnConfiguration) { builder.BindInterfacesTo<WorldLootSpawnConfiguration>(); }

WorldLootSpawnConfiguration::WorldLootSpawnConfiguration(WorldLootSpawnConfigsSet* configsSet) {
    for (const WorldLootSpawnConfigs* configs : configsSet->ConfigSet) {
        // Stores addresses of elements, so the SpawnConfigs vectors must not be resized while this
        // object is in use.
        for (const WorldLootSpawnConfig& config : configs->SpawnConfigs) _spawnConfigs.push_back(&config);
        _points.Points.insert(_points.Points.end(), configs->Points.Points.begin(), configs->Points.Points.end());
    }
}

// Searches in list order; with duplicate ids the first one wins.
const WorldLootSpawnConfig* WorldLootSpawnConfiguration::FindSpawnConfig(const MissionPointId& spawnPoint) const {
    for (const WorldLootSpawnConfig* config : _spawnConfigs) {
        if (config->SpawnPointId == spawnPoint) return config;
    }
    return nullptr;
}

}  // namespace game
