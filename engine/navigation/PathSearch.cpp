#include "engine/navigation/PathSearch.h"

#include <DetourCommon.h>
#include <DetourNavMesh.h>

#include <limits>
#include <unordered_set>
#include <vector>

namespace engine {
namespace {

constexpr int FirstPart = 256;              // polygons of a search before checking for islands
constexpr std::size_t LargestIsland = 512;  // polygons; a larger one is simply searched for the path

using Island = std::unordered_set<dtPolyRef>;

/// Finds all ground connected to a polygon. False: it leads to the other polygon, or is too large.
bool Enclose(const dtNavMesh& mesh, const dtQueryFilter& areas, dtPolyRef inside, dtPolyRef outside, Island& island) {
    const std::size_t most = island.size() + LargestIsland;
    std::vector<dtPolyRef> open{inside};
    island.insert(inside);
    while (!open.empty()) {
        const dtPolyRef polygon = open.back();
        open.pop_back();
        const dtMeshTile* tile = nullptr;
        const dtPoly* shape = nullptr;
        mesh.getTileAndPolyByRefUnsafe(polygon, &tile, &shape);
        for (unsigned link = shape->firstLink; link != DT_NULL_LINK; link = tile->links[link].next) {
            const dtPolyRef next = tile->links[link].ref;
            if (next == outside) return false;
            const dtMeshTile* nextTile = nullptr;
            const dtPoly* nextShape = nullptr;
            if (next == 0 || dtStatusFailed(mesh.getTileAndPolyByRef(next, &nextTile, &nextShape))) continue;
            if ((nextShape->flags & areas.getIncludeFlags()) == 0 || !island.insert(next).second) continue;
            if (island.size() > most) return false;
            open.push_back(next);
        }
    }
    return true;
}

/// The ground nearest to the place that isn't on an island.
dtPolyRef NearestShore(const dtNavMeshQuery& query, const dtQueryFilter& areas, const Island& islands, Vector3 place,
                       Vector3& shore) {
    static std::vector<dtPolyRef> around(2048);
    for (const float reach : {4.0f, 16.0f, 64.0f}) {
        const float box[3] = {reach, reach, reach};
        int count = 0;
        query.queryPolygons(&place.x, box, &areas, around.data(), &count, static_cast<int>(around.size()));
        dtPolyRef nearest = 0;
        float distance = reach * reach;
        for (int i = 0; i < count; ++i) {
            const dtPolyRef polygon = around[static_cast<std::size_t>(i)];
            Vector3 point{0};
            if (islands.contains(polygon)) continue;
            if (dtStatusFailed(query.closestPointOnPoly(polygon, &place.x, &point.x, nullptr))) continue;
            if (const float squared = dtVdistSqr(&place.x, &point.x); squared < distance) {
                distance = squared;
                nearest = polygon;
                shore = point;
            }
        }
        if (nearest != 0) return nearest;
    }
    return 0;
}

}  // namespace

int PathSearch::Find(dtNavMeshQuery& query, const dtQueryFilter& areas, dtPolyRef first, Vector3 start, dtPolyRef last,
                     Vector3 end, std::span<dtPolyRef> polygons) {
    constexpr int MostIslands = 12;  // next to each other, like flat roofs
    Island islands;
    query.initSlicedFindPath(first, last, &start.x, &end.x, &areas);
    dtStatus state = query.updateSlicedFindPath(FirstPart, nullptr);
    for (int i = 0; i < MostIslands && dtStatusInProgress(state); ++i) {
        if (!Enclose(*query.getAttachedNavMesh(), areas, last, first, islands)) break;
        Vector3 shore{0};
        last = NearestShore(query, areas, islands, end, shore);
        if (last == 0) break;
        query.initSlicedFindPath(first, last, &start.x, &shore.x, &areas);
        state = query.updateSlicedFindPath(FirstPart, nullptr);
    }
    if (dtStatusInProgress(state)) query.updateSlicedFindPath(std::numeric_limits<int>::max(), nullptr);
    int count = 0;
    query.finalizeSlicedFindPath(polygons.data(), &count, static_cast<int>(polygons.size()));
    return count;
}

}  // namespace engine
