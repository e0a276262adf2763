#include "engine/navigation/NavigationTiles.h"

#include <DetourNavMeshBuilder.h>

#include <algorithm>

namespace engine {

// A byte below 128 is the number of literal bytes that follow, minus one; any other is 125 plus how often the next byte
// repeats.
dtStatus RunLengthCoder::compress(const unsigned char* from, const int size, unsigned char* to, const int room,
                                  int* used) {
    int out = 0;
    const auto runAt = [&](int i) {
        int end = i + 1;
        while (end < size && end - i < 130 && from[end] == from[i]) ++end;
        return end - i;
    };
    for (int i = 0; i < size;) {
        const int run = runAt(i);
        if (run >= 3) {
            if (out + 2 > room) return DT_FAILURE | DT_BUFFER_TOO_SMALL;
            to[out++] = static_cast<unsigned char>(run + 125);
            to[out++] = from[i];
            i += run;
            continue;
        }
        int end = i + run;
        while (end < size && end - i < 128 && runAt(end) < 3) ++end;
        const int count = std::min(end - i, 128);
        if (out + count + 1 > room) return DT_FAILURE | DT_BUFFER_TOO_SMALL;
        to[out++] = static_cast<unsigned char>(count - 1);
        std::copy(from + i, from + i + count, to + out);
        out += count;
        i += count;
    }
    *used = out;
    return DT_SUCCESS;
}

dtStatus RunLengthCoder::decompress(const unsigned char* from, const int size, unsigned char* to, const int room,
                                    int* used) {
    int out = 0;
    for (int i = 0; i < size;) {
        const int head = from[i++];
        const int count = head < 128 ? head + 1 : head - 125;
        if (out + count > room || i + (head < 128 ? count : 1) > size) return DT_FAILURE | DT_INVALID_PARAM;
        if (head < 128) {
            std::copy(from + i, from + i + count, to + out);
            i += count;
        } else {
            std::fill(to + out, to + out + count, from[i++]);
        }
        out += count;
    }
    *used = out;
    return DT_SUCCESS;
}

void FlagsFromAreas::process(dtNavMeshCreateParams* params, unsigned char* areas, unsigned short* flags) {
    for (int i = 0; i < params->polyCount; ++i) flags[i] = static_cast<unsigned short>(1u << areas[i]);
}

dtTileCacheParams TileParametersOf(const NavigationAgentType& agent, const float (&low)[3], int maxTiles,
                                   int maxObstacles) {
    dtTileCacheParams result{};
    std::copy(low, low + 3, result.orig);
    result.cs = CellSize;
    result.ch = CellHeight;
    result.width = result.height = TileCells;
    result.walkableHeight = agent.Height;
    result.walkableRadius = agent.Radius;
    result.walkableClimb = agent.Climb;
    result.maxSimplificationError = 1.3f;
    result.maxTiles = maxTiles;
    result.maxObstacles = maxObstacles;
    return result;
}

}  // namespace engine
