/*
 * Converts between world positions and chunk cells, and creates the scene object for a chunk.
 */
#include "game/world/streaming/WorldChunkUtility.h"

#include <cmath>

#include "engine/base/Format.h"
#include "engine/base/Math.h"
#include "engine/scene/SceneObject.h"
#include "game/world/streaming/WorldChunk.h"

namespace game {

ChunkAddress WorldChunkUtility::GetAddress(Vector3 position, Vector3 chunkSize) {
    const Vector3 cell = position / chunkSize;
    // Rounds down, not towards zero: with a size of 50, x = -10 gives cell -1, while truncation
    // would put it into cell 0 together with x = 10.
    return {FloorToInt(cell.x), FloorToInt(cell.y), FloorToInt(cell.z)};
}

Vector3 WorldChunkUtility::GetPosition(const ChunkAddress& address, Vector3 chunkSize) {
    const auto [x, y, z] = address;
    const Vector3 corner = Vector3{x, y, z} * chunkSize;
    return {std::floor(corner.x), std::floor(corner.y), std::floor(corner.z)};
}

WorldChunk* WorldChunkUtility::SpawnChunk(const ChunkAddress& address, Vector3 position, Transform* parent) {
    // The address serves only for the name. The position must be the chunk's centre, since
    // WorldChunk::Contains measures from it, not the corner that GetPosition returns.
    SceneObject* object =
        SceneObject::Create(Format("Chunk_({0}, {1}, {2})", address[0], address[1], address[2]), parent);
    object->GetTransform().SetPosition(position);
    auto* chunk = object->Add<WorldChunk>();
    chunk->transformPosition = position;
    return chunk;
}

}  // namespace game
