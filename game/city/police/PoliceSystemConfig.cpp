/*
 * Lists the fields of the police settings for DESCRIBE and answers two lookups: a wave set by its
 * key, then a wave of that set by the number of crime stars.
 */
#include "game/city/police/PoliceSystemConfig.h"

#include <algorithm>

#include "engine/base/Errors.h"

namespace game {

DESCRIBE(PoliceWaveCompositionConfig, unitsConfig, carsConfig, blockPosts, helicopters)
DESCRIBE(AbstractPoliceSpawnerConfig, priorityWeight)
DESCRIBE(PoliceWaveConfig, PoliceFirstWaveDelay, SpawnFrequency, composition, spawners)
DESCRIBE(PoliceWaveSetConfig, waves)
DESCRIBE(AngleOffsetWithWeight, AngleOffset, Weight)
DESCRIBE(PoliceSpawnConfig, despawnDistance, characterSafeArea, spawnRange, angleOffsetWithWeights,
         spawnBlockPostDistance, minSpeedForSpawnBlockPost, minDistanceBetweenBlockPosts, helicopterSpawnRadius,
         helicopterRadiusToTarget, helicopterHeight, heightBetweenHelicopters, helicopterDropGroundMask)
DESCRIBE(PoliceSystemConfig, spawnConfig, waveConfigsSet)

const PoliceWaveConfig& PoliceWaveSetConfig::GetConfig(int crimeStarsAmount) const {
    // Caps the index at the last wave: with 3 waves, 5 stars give min(5, 3) - 1 = 2. Zero stars or
    // an empty set give -1, which turns into a huge index, so at() throws std::out_of_range.
    int index = std::min(crimeStarsAmount, static_cast<int>(waves.size())) - 1;
    return *waves.at(static_cast<std::size_t>(index));
}

const PoliceWaveSetConfig& PoliceSystemConfig::GetWaveSet(const std::string& waveSetKey) const {
    if (const PoliceWaveSetConfig* waves = waveConfigsSet.Find(waveSetKey)) {
        return *waves;
    }
    // An unknown key throws, as the returned reference has no way to say "none".
    throw KeyNotFoundError("Wave with key " + waveSetKey + " not found in PoliceSystemConfig");
}

}  // namespace game
