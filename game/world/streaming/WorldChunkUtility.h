/*
 * Declares the cell address, three whole numbers in the order x, y, z, and the helpers that turn
 * positions into addresses and back and create chunks.
 */
#pragma once
#include <array>

#include "engine/base/Vector.h"

namespace engine {
class Transform;
}

namespace game {
using namespace engine;

class WorldChunk;

using ChunkAddress = std::array<int, 3>;

struct WorldChunkUtility {
    static ChunkAddress GetAddress(Vector3 position, Vector3 chunkSize);
    static Vector3 GetPosition(const ChunkAddress& address, Vector3 chunkSize);  // its lowest corner on all axes
    static WorldChunk* SpawnChunk(const ChunkAddress& address, Vector3 position, Transform* parent);
};

}  // namespace game
