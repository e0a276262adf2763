/*
 * Gives the chunks their levels of detail according to their distance from an observer. Initialize
 * must run first, because it fills the map from cells to chunks that UpdateNeighbours searches.
 * After that, each Update compares the observer's cell with _anchorAddress and, if it has changed,
 * passes new levels to all chunks or only to those nearby. The chunks carry out the change
 * themselves, and IsFilling tells whether some still lack detail.
 */
#include "game/world/streaming/World.h"

#include <algorithm>
#include <cstdlib>

#include "engine/base/Errors.h"
#include "engine/base/Geometry.h"
#include "engine/loop/Waits.h"
#include "game/world/detail/ICustomLodGrid.h"

namespace game {

World::World(std::vector<Ref<IWorldChunk>> chunks, const IWorldConfigurations& worldConfig)
    : _updateRadius(worldConfig.UpdateChunkRadius()),
      _chunkSize(worldConfig.ChunkSize()),
      _lodLevelResolver(worldConfig.GetLODLevelResolver()),
      _chunks(std::move(chunks)),
      _worldConfig(worldConfig) {}

void World::SetObserver(Transform* anchor) {
    _anchor = anchor;
    // From here to a real cell such as {0, 0, 0} is 100 steps on the y axis, which also makes that
    // update a full one.
    _anchorAddress = {0, -100, 0};  // impossible, so that the next update counts as a move
}

Task<> World::Initialize() {
    std::vector<Task<>> tasks;
    for (const Ref<IWorldChunk>& chunk : _chunks) {
        // A second call of Initialize would end here too, since the cells are already taken.
        if (!_worldChunks.emplace(GetAddress(chunk->CenterPosition()), chunk).second) {
            throw ArgumentError("Two chunks of the world share a cell");
        }
        // Chunks start at the resolver's highest level number and gain detail only with later
        // updates.
        tasks.push_back(chunk->Initialize(_lodLevelResolver->MaxLodLevel(), _worldConfig));
    }
    co_await WhenAll(std::move(tasks));
}

Task<> World::Update() {
    if (_anchor) {
        const ChunkAddress address = GetAddress(_anchor->Position());
        if (address != _anchorAddress) {
            const bool isFull = IsNeedToUpdateAllChunks(address, _anchorAddress);
            // Stored before the branch, because UpdateNeighbours takes its centre from it.
            _anchorAddress = address;
            if (isFull) {
                UpdateAllChunks(_anchor->Position());
            } else {
                co_await UpdateNeighbours(_anchor->Position());
            }
        }
    }
    // Waits even if nothing has changed, so that a caller repeating Update in a loop gives way to
    // the frame.
    co_await NextUpdate{};
}

bool World::IsNeedToUpdateAllChunks(const ChunkAddress& next, const ChunkAddress& current) const {
    if (_worldConfig.UpdateAllChunks()) return true;
    for (std::size_t i = 0; i < next.size(); ++i) {
        // A move from {3, 0, 5} to {4, 0, 6} is left to the neighbours, while one to {5, 0, 5}
        // updates everything, as distant chunks left behind could lie outside the new radius.
        if (std::abs(next[i] - current[i]) >= 2) return true;
    }
    return false;
}

void World::UpdateAllChunks(Vector3 anchorPosition) {
    for (const Ref<IWorldChunk>& chunk : _chunks) {
        if (chunk) UpdateChunkLOD(anchorPosition, *chunk);
    }
}

Task<> World::UpdateNeighbours(Vector3 anchorPosition) {
    constexpr int CellsPerFrame = 50;
    const ChunkAddress centre = _anchorAddress;
    const int r = _updateRadius;
    int count = 0;
    for (int i = -r; i <= r; ++i) {
        for (int j = -r; j <= r; ++j) {
            for (int k = -r; k <= r; ++k) {
                // Keeps a ball out of the cube of cells: with r = 2, 33 of 125 remain. Cells
                // skipped here do not count towards the pause, but cells without a chunk do. With
                // r = 3, 123 cells remain, so there are pauses after 50 and 100.
                if (i * i + j * j + k * k > r * r) continue;
                TryUpdateChunkLOD({centre[0] + i, centre[1] + j, centre[2] + k}, anchorPosition);
                if (++count < CellsPerFrame) continue;
                count = 0;
                co_await NextUpdate{};
            }
        }
    }
}

bool World::TryUpdateChunkLOD(const ChunkAddress& address, Vector3 anchorPosition) {
    auto found = _worldChunks.find(address);
    if (found == _worldChunks.end() || !found->second) return false;
    UpdateChunkLOD(anchorPosition, *found->second);
    return true;
}

void World::UpdateChunkLOD(Vector3 anchorPosition, IWorldChunk& chunk) {
    // The resolver is given the squared distance: 30 m arrives as 900.
    const int level = _lodLevelResolver->GetLodLevel(SquaredLength(chunk.CenterPosition() - anchorPosition));
    chunk.SetPropsLOD(level);
    chunk.SetMissionStandLOD(level);
}

void World::SetQuality(WorldPerformanceData data) {
    for (const Ref<IWorldChunk>& chunk : _chunks) {
        if (chunk) chunk->SetQuality(data);
    }
    // The chunks have only stored the limit so far. Without an observer it takes effect at the
    // next level they are given; otherwise all levels are set again below.
    if (!_anchor) return;
    _anchorAddress = GetAddress(_anchor->Position());
    UpdateAllChunks(_anchor->Position());
}

IWorldChunk* World::TryGetChunk(Vector3 point) const {
    // Neighbouring chunks share their faces, so for a point on a face the first chunk in the list
    // wins.
    for (const Ref<IWorldChunk>& chunk : _chunks) {
        if (chunk && chunk->Contains(point)) return chunk.Get();
    }
    return nullptr;
}

bool World::IsFilling() const {
    // Until Update has seen the observer's present cell, the chunks' requests belong to an older
    // place and say nothing about this one.
    if (!_anchor || GetAddress(_anchor->Position()) != _anchorAddress) return true;
    return std::any_of(_chunks.begin(), _chunks.end(),
                       [](const Ref<IWorldChunk>& chunk) { return chunk && chunk->IsFilling(); });
}

}  // namespace game
