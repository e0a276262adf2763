#pragma once
#include <DetourNavMeshQuery.h>

#include <span>

#include "engine/base/Vector.h"

namespace engine {

/// The polygons between two places. A search for an unreachable place would go through all reachable ones, which takes
/// milliseconds: so after the first part of a search it checks that the place isn't on an island.
struct PathSearch {
    /// Returns the number of polygons. If the last one isn't the wanted one, it is the nearest that can be reached.
    static int Find(dtNavMeshQuery& query, const dtQueryFilter& areas, dtPolyRef first, Vector3 start, dtPolyRef last,
                    Vector3 end, std::span<dtPolyRef> polygons);
};

}  // namespace engine
