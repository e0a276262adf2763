#pragma once
// Only for the sources of this folder.
#include <DetourTileCache.h>
#include <DetourTileCacheBuilder.h>

#include <cstdint>

namespace engine {

/// A kind of walker. Filters refer to it by its index.
struct NavigationAgentType {
    const char* Name;
    float Radius, Height, Climb, Slope;  // m, m, m, degrees
};
constexpr NavigationAgentType NavigationAgentTypes[] = {
    {"Humanoid", 0.35f, 1.8f, 0.4f, 45},
    {"Navigation", 0.8f, 1.8f, 0.4f, 45},  // displayed routes keep further away from walls
};
constexpr int AgentTypeCount = 2;

constexpr float CellSize = 0.2f, CellHeight = 0.1f;  // m
constexpr int TileCells = 80;

/// The file: this header, then the tiles of each agent, row by row.
struct NavigationFileHeader {
    static constexpr std::uint32_t Wanted = 0x3356414e;  // "NAV3"
    std::uint32_t Magic = Wanted;
    std::uint32_t TileCount[AgentTypeCount]{};
    float Low[3]{};
    std::int32_t Width = 0, Depth = 0;  // tiles
};
/// One storey of a tile: its packed cells, for heights and for cutting out obstacles, and its finished mesh. Both start
/// at a multiple of 4 bytes, since they are used in place. Only the first agent has cells: nothing is cut out of the
/// others' ground, and their heights are the same.
struct NavigationTileHeader {
    std::uint32_t CellsSize = 0, MeshSize = 0;  // bytes; no mesh: not walkable
    static constexpr std::uint32_t Padded(std::uint32_t size) { return (size + 3) & ~3u; }
};

/// Tiles are mostly runs of equal bytes: stored as count and byte, or as a literal piece.
class RunLengthCoder final : public dtTileCacheCompressor {
public:
    int maxCompressedSize(const int size) override { return size + size / 64 + 16; }
    dtStatus compress(const unsigned char* from, const int size, unsigned char* to, const int room, int* used) override;
    dtStatus decompress(const unsigned char* from, const int size, unsigned char* to, const int room,
                        int* used) override;
};

/// Rebuilding a tile loses anything written into its polygons, so the flags are derived only from the areas.
struct FlagsFromAreas final : dtTileCacheMeshProcess {
    void process(dtNavMeshCreateParams* params, unsigned char* areas, unsigned short* flags) override;
};

dtTileCacheParams TileParametersOf(const NavigationAgentType& agent, const float (&low)[3], int maxTiles,
                                   int maxObstacles);

}  // namespace engine
