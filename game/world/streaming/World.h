/*
 * Declares the world that spreads levels of detail over its chunks. The chunks are held twice, as
 * a list for full passes and as a map for finding neighbours by cell; both refer to the same
 * objects.
 */
#pragma once
#include <map>
#include <vector>

#include "engine/base/Ref.h"
#include "engine/container/Implements.h"
#include "engine/scene/Transform.h"
#include "game/world/streaming/IWorld.h"
#include "game/world/streaming/WorldChunkUtility.h"

namespace game {

/// All chunks of a scene, with full detail around one place.
class World final : public Implements<IWorld> {
public:
    World(std::vector<Ref<IWorldChunk>> chunks, const IWorldConfigurations& worldConfig);
    void SetObserver(Transform* anchor) override;
    Task<> Initialize() override;  // an error if two chunks share a cell
    Task<> Update() override;
    void SetQuality(WorldPerformanceData data) override;
    IWorldChunk* TryGetChunk(Vector3 point) const override;
    bool IsFilling() const override;

    ChunkAddress GetAddress(Vector3 position) const { return WorldChunkUtility::GetAddress(position, _chunkSize); }
    void UpdateAllChunks(Vector3 anchorPosition);
    Task<> UpdateNeighbours(Vector3 anchorPosition);
    // False if the cell has no chunk.
    bool TryUpdateChunkLOD(const ChunkAddress& address, Vector3 anchorPosition);
    void UpdateChunkLOD(Vector3 anchorPosition, IWorldChunk& chunk);
    bool IsNeedToUpdateAllChunks(const ChunkAddress& next, const ChunkAddress& current) const;

private:
    // Read once in the constructor, like the chunk size and the resolver, so later changes to the
    // configuration do not reach them.
    int _updateRadius;  // chunks
    Vector3 _chunkSize;
    std::shared_ptr<ILodLevelResolver> _lodLevelResolver;
    std::vector<Ref<IWorldChunk>> _chunks;
    // Kept by reference, so the configuration must outlive the world.
    const IWorldConfigurations& _worldConfig;
    // Empty until Initialize has run.
    std::map<ChunkAddress, Ref<IWorldChunk>> _worldChunks;
    Ref<Transform> _anchor;
    // The cell of the last update, not necessarily where the observer is now.
    ChunkAddress _anchorAddress{};
};

}  // namespace game
