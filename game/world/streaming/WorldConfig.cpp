/*
 * Derives the update radius and the level resolver from the configured distances.
 */
#include "game/world/streaming/WorldConfig.h"

#include "engine/base/Owned.h"
#include "game/world/detail/BaseLodLevelResolver.h"

namespace game {

DESCRIBE(WorldConfig, _decreaseLodLevelDelay, chunkSize, lodDistanceThreshold, _updateAllChunks)

int WorldConfig::UpdateChunkRadius() const {
    // The last threshold must be the largest. With 120 and a chunk size of 50 the radius is 2 + 1
    // = 3; without thresholds it is 1.
    return static_cast<int>(lodDistanceThreshold.empty() ? 0 : lodDistanceThreshold.back() / chunkSize) + 1;
}
std::shared_ptr<ILodLevelResolver> WorldConfig::GetLODLevelResolver() const {
    return MakeShared<BaseLodLevelResolver>(lodDistanceThreshold);
}

}  // namespace game
