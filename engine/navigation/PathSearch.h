#pragma once
#include <DetourNavMeshQuery.h>

#include <span>

#include "engine/base/Vector.h"

namespace engine {

/// The polygons between two places. Who looks for a place that can't be reached would walk through all that can, which
/// takes milliseconds: after the first part of a search it is made sure that the place doesn't lie on an island.
struct PathSearch {
    /// How many polygons were found. Where the last one isn't the wanted one, it is the nearest that can be reached.
    static int Find(dtNavMeshQuery& query, const dtQueryFilter& areas, dtPolyRef first, Vector3 start, dtPolyRef last,
                    Vector3 end, std::span<dtPolyRef> polygons);
};

}  // namespace engine
