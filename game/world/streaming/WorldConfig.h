#pragma once
#include <vector>

#include "engine/base/Type.h"
#include "game/world/streaming/IWorld.h"

namespace game {

struct WorldConfig : IWorldConfigurations {
    float DecreaseLodLevelDelay() const override { return _decreaseLodLevelDelay; }
    int UpdateChunkRadius() const override;
    Vector3 ChunkSize() const override { return Vector3{chunkSize}; }
    bool UpdateAllChunks() const override { return _updateAllChunks; }
    std::shared_ptr<ILodLevelResolver> GetLODLevelResolver() const override;

    float _decreaseLodLevelDelay = 5;                  // s, before a chunk loses one level of detail
    float chunkSize = 50;                              // m, edge of a cube
    std::vector<float> lodDistanceThreshold{80, 160};  // m, ascending
    bool _updateAllChunks = true;                      // whenever the player enters another chunk

    DESCRIBED(WorldConfig)
};

}  // namespace game
