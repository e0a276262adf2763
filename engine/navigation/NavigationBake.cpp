#include "engine/navigation/NavigationBake.h"

#include <DetourNavMesh.h>
#include <Recast.h>

#include <algorithm>
#include <atomic>
#include <cmath>
#include <cstring>
#include <limits>
#include <memory>
#include <thread>

#include "engine/base/Errors.h"
#include "engine/base/Geometry.h"
#include "engine/navigation/NavigationTiles.h"
#include "engine/physics/Collider.h"
#include "engine/physics/StaticGeometry.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"

namespace engine {

DESCRIBE(NavigationSurface, Area)

namespace {

struct FreeRecast {
    void operator()(rcHeightfield* p) const { rcFreeHeightField(p); }
    void operator()(rcCompactHeightfield* p) const { rcFreeCompactHeightfield(p); }
    void operator()(rcHeightfieldLayerSet* p) const { rcFreeHeightfieldLayerSet(p); }
};

using Bytes = std::vector<std::byte>;

void Append(Bytes& bytes, const void* data, std::size_t size) {
    const auto* from = static_cast<const std::byte*>(data);
    bytes.insert(bytes.end(), from, from + size);
}

struct Ground {
    const NavigationSource& Source;
    std::vector<std::vector<int>> Triangles;  // by tile: the three corners of each
    std::vector<std::vector<unsigned char>> Areas;
    NavigationFileHeader Header;
    float High = 0;
};

/// Builds the mesh of one storey, just as the game rebuilds it when an obstacle changes.
Bytes MeshOf(const NavigationAgentType& agent, const float (&low)[3], unsigned char* cells, int size) {
    dtTileCacheAlloc memory;
    RunLengthCoder coder;
    FlagsFromAreas process;
    dtTileCache tiles;
    dtNavMesh mesh;
    const dtTileCacheParams parameters = TileParametersOf(agent, low, 1, 1);
    dtNavMeshParams one{};
    std::copy(low, low + 3, one.orig);
    one.tileWidth = one.tileHeight = TileCells * CellSize;
    one.maxTiles = 1;
    one.maxPolys = 1 << 12;
    dtCompressedTileRef tile = 0;
    if (dtStatusFailed(tiles.init(&parameters, &memory, &coder, &process)) || dtStatusFailed(mesh.init(&one)) ||
        dtStatusFailed(tiles.addTile(cells, size, 0, &tile)) || dtStatusFailed(tiles.buildNavMeshTile(tile, &mesh)))
        throw InvalidOperationError("Baking the navigation mesh failed");
    Bytes result;
    const dtMeshTile* made = static_cast<const dtNavMesh&>(mesh).getTile(0);
    if (made->header != nullptr) Append(result, made->data, static_cast<std::size_t>(made->dataSize));
    return result;
}

void Check(bool isDone) {
    if (!isDone) throw InvalidOperationError("Baking the navigation mesh failed");
}

/// Sets the areas of the ground inside the source's volumes: either of the exact volumes, or of the others.
void MarkVolumes(const NavigationSource& source, bool exact, rcContext& context, rcCompactHeightfield& open) {
    const float *low = open.bmin, *high = open.bmax;
    std::vector<float> outline;
    for (const NavigationVolume& volume : source.Volumes) {
        if (volume.Exact != exact) continue;
        outline.clear();
        bool isNear[4] = {false, false, false, false};
        for (const Vector2& p : volume.Outline) {
            outline.insert(outline.end(), {p.x, 0, p.y});
            isNear[0] |= p.x >= low[0];
            isNear[1] |= p.x <= high[0];
            isNear[2] |= p.y >= low[2];
            isNear[3] |= p.y <= high[2];
        }
        if (isNear[0] && isNear[1] && isNear[2] && isNear[3])
            rcMarkConvexPolyArea(&context, outline.data(), static_cast<int>(volume.Outline.size()), volume.Low,
                                 volume.High, static_cast<unsigned char>(volume.Area), open);
    }
}

/// Writes one storey: its packed cells, and the mesh built from them.
void AppendLayer(Bytes& result, const rcHeightfieldLayer& layer, dtTileCacheLayerHeader header,
                 const NavigationAgentType& agent, const float (&low)[3]) {
    std::copy(layer.bmin, layer.bmin + 3, header.bmin);
    std::copy(layer.bmax, layer.bmax + 3, header.bmax);
    header.width = static_cast<unsigned char>(layer.width);
    header.height = static_cast<unsigned char>(layer.height);
    header.minx = static_cast<unsigned char>(layer.minx);
    header.maxx = static_cast<unsigned char>(layer.maxx);
    header.miny = static_cast<unsigned char>(layer.miny);
    header.maxy = static_cast<unsigned char>(layer.maxy);
    header.hmin = static_cast<unsigned short>(layer.hmin);
    header.hmax = static_cast<unsigned short>(layer.hmax);
    RunLengthCoder coder;
    unsigned char* data = nullptr;
    int count = 0;
    Check(
        dtStatusSucceed(dtBuildTileCacheLayer(&coder, &header, layer.heights, layer.areas, layer.cons, &data, &count)));
    const std::unique_ptr<unsigned char, void (*)(void*)> cells(data, dtFree);
    const Bytes mesh = MeshOf(agent, low, data, count);
    const bool hasCells = &agent == &NavigationAgentTypes[0];
    const NavigationTileHeader sizes{hasCells ? static_cast<std::uint32_t>(count) : 0,
                                     static_cast<std::uint32_t>(mesh.size())};
    Append(result, &sizes, sizeof sizes);
    Append(result, data, sizes.CellsSize);
    result.resize(result.size() + NavigationTileHeader::Padded(sizes.CellsSize) - sizes.CellsSize);
    Append(result, mesh.data(), mesh.size());
}

/// All storeys of one tile; nothing if it is empty.
Bytes BakeTile(const Ground& ground, const NavigationAgentType& agent, int x, int z) {
    const auto tile = static_cast<std::size_t>(z * ground.Header.Width + x);
    const std::vector<int>& triangles = ground.Triangles[tile];
    if (triangles.empty()) return {};
    rcContext context(false);
    const int height = static_cast<int>(std::ceil(agent.Height / CellHeight));
    const int climb = static_cast<int>(std::floor(agent.Climb / CellHeight));
    const int radius = static_cast<int>(std::ceil(agent.Radius / CellSize));
    const int border = radius + 3, size = TileCells + 2 * border;
    const float side = TileCells * CellSize;
    const float low[3] = {ground.Header.Low[0] + static_cast<float>(x) * side - static_cast<float>(border) * CellSize,
                          ground.Header.Low[1],
                          ground.Header.Low[2] + static_cast<float>(z) * side - static_cast<float>(border) * CellSize};
    const float high[3] = {low[0] + static_cast<float>(size) * CellSize, ground.High,
                           low[2] + static_cast<float>(size) * CellSize};

    const std::unique_ptr<rcHeightfield, FreeRecast> solid(rcAllocHeightfield());
    const std::unique_ptr<rcCompactHeightfield, FreeRecast> open(rcAllocCompactHeightfield());
    const std::unique_ptr<rcHeightfieldLayerSet, FreeRecast> layers(rcAllocHeightfieldLayerSet());
    const auto& points = ground.Source.Points;
    Check(rcCreateHeightfield(&context, *solid, size, size, low, high, CellSize, CellHeight));
    Check(rcRasterizeTriangles(&context, &points[0].x, static_cast<int>(points.size()), triangles.data(),
                               ground.Areas[tile].data(), static_cast<int>(triangles.size() / 3), *solid, climb));
    rcFilterLowHangingWalkableObstacles(&context, climb, *solid);
    rcFilterLedgeSpans(&context, height, climb, *solid);
    rcFilterWalkableLowHeightSpans(&context, height, *solid);
    Check(rcBuildCompactHeightfield(&context, height, climb, *solid, *open));
    MarkVolumes(ground.Source, false, context, *open);
    Check(rcErodeWalkableArea(&context, radius, *open));
    MarkVolumes(ground.Source, true, context, *open);
    Check(rcBuildHeightfieldLayers(&context, *open, border, height, *layers));

    Bytes result;
    for (int i = 0; i < layers->nlayers; ++i) {
        dtTileCacheLayerHeader header{};
        header.magic = DT_TILECACHE_MAGIC;
        header.version = DT_TILECACHE_VERSION;
        header.tx = x;
        header.ty = z;
        header.tlayer = i;
        AppendLayer(result, layers->layers[i], header, agent, ground.Header.Low);
    }
    return result;
}

/// Sorts the triangles into the tiles they touch, with some margin.
void Spread(Ground& ground) {
    const NavigationSource& source = ground.Source;
    Vector3 low{std::numeric_limits<float>::max()}, high{std::numeric_limits<float>::lowest()};
    for (const Vector3& p : source.Points)
        for (int i = 0; i < 3; ++i) {
            low[i] = std::min(low[i], p[i]);
            high[i] = std::max(high[i], p[i]);
        }
    const float side = TileCells * CellSize;
    NavigationFileHeader& header = ground.Header;
    for (int i = 0; i < 3; ++i) header.Low[i] = low[i];
    header.Low[1] -= 1;
    ground.High = high.y + 3;
    header.Width = static_cast<int>((high.x - low.x) / side) + 1;
    header.Depth = static_cast<int>((high.z - low.z) / side) + 1;
    const auto tiles = static_cast<std::size_t>(header.Width) * static_cast<std::size_t>(header.Depth);
    ground.Triangles.resize(tiles);
    ground.Areas.resize(tiles);

    const float steepest = std::cos(NavigationAgentTypes[0].Slope / DegreesPerRadian);
    const float margin = 8 * CellSize;
    for (std::size_t t = 0; t + 2 < source.Triangles.size(); t += 3) {
        const Vector3 a = source.Points[source.Triangles[t]], b = source.Points[source.Triangles[t + 1]],
                      c = source.Points[source.Triangles[t + 2]];
        const Vector3 u = b - a, v = c - a;
        const Vector3 normal{u.y * v.z - u.z * v.y, u.z * v.x - u.x * v.z, u.x * v.y - u.y * v.x};
        const float length = std::sqrt(normal.x * normal.x + normal.y * normal.y + normal.z * normal.z);
        NavigationArea area = NavigationArea::None;
        if (normal.y > steepest * length) area = source.Areas.empty() ? NavigationArea::Walkable : source.Areas[t / 3];
        const auto tileOf = [&](float at, float from, int count) {
            return std::clamp(static_cast<int>(std::floor((at - from) / side)), 0, count - 1);
        };
        const int x0 = tileOf(std::min({a.x, b.x, c.x}) - margin, low.x, header.Width),
                  x1 = tileOf(std::max({a.x, b.x, c.x}) + margin, low.x, header.Width);
        const int z0 = tileOf(std::min({a.z, b.z, c.z}) - margin, low.z, header.Depth),
                  z1 = tileOf(std::max({a.z, b.z, c.z}) + margin, low.z, header.Depth);
        for (int z = z0; z <= z1; ++z)
            for (int x = x0; x <= x1; ++x) {
                const auto tile = static_cast<std::size_t>(z * header.Width + x);
                for (std::size_t i = 0; i < 3; ++i)
                    ground.Triangles[tile].push_back(static_cast<int>(source.Triangles[t + i]));
                ground.Areas[tile].push_back(static_cast<unsigned char>(area));
            }
    }
}

float Turn(Vector2 a, Vector2 b, Vector2 c) { return (b.x - a.x) * (c.y - a.y) - (b.y - a.y) * (c.x - a.x); }

std::vector<Vector2> OutlineOf(const std::vector<Vector3>& points) {
    std::vector<Vector2> sorted;
    for (const Vector3& p : points) sorted.push_back(OnGround(p));
    std::sort(sorted.begin(), sorted.end(), [](Vector2 a, Vector2 b) { return a.x != b.x ? a.x < b.x : a.y < b.y; });
    std::vector<Vector2> outline;
    for (int side = 0; side < 2; ++side) {
        const std::size_t start = outline.size();
        for (const Vector2& p : sorted) {
            while (outline.size() >= start + 2 && Turn(outline[outline.size() - 2], outline.back(), p) <= 0)
                outline.pop_back();
            outline.push_back(p);
        }
        outline.pop_back();
        std::reverse(sorted.begin(), sorted.end());
    }
    return outline;
}

}  // namespace

NavigationSource CollectNavigation(std::uint32_t layerMask) {
    NavigationSource source;
    VisitStaticGeometry(layerMask, [&source](const StaticSurface& surface) {
        NavigationArea area = NavigationArea::Walkable;
        if (const auto* marked = surface.From->Object().GetInParents<NavigationSurface>(); marked != nullptr)
            area = marked->Area;
        const auto first = static_cast<std::uint32_t>(source.Points.size());
        source.Points.insert(source.Points.end(), surface.Points.begin(), surface.Points.end());
        for (const std::uint32_t corner : surface.Triangles) source.Triangles.push_back(first + corner);
        source.Areas.resize(source.Triangles.size() / 3, area);
        if (!surface.IsConvex || surface.Points.empty()) return;
        // Triangles have no inside: without this, people could walk inside a house.
        float low = surface.Points[0].y, high = low;
        for (const Vector3& p : surface.Points) {
            low = std::min(low, p.y);
            high = std::max(high, p.y);
        }
        const bool isUpright = std::all_of(surface.Points.begin(), surface.Points.end(),
                                           [=](const Vector3& p) { return p.y < low + 0.01f || p.y > high - 0.01f; });
        if (isUpright && high - low > 1.5f)
            source.Volumes.push_back({OutlineOf(surface.Points), low - 0.3f, high - 0.3f, NavigationArea::None, false});
    });
    return source;
}

std::vector<std::byte> BakeNavigation(const NavigationSource& source) {
    if (source.Triangles.size() < 3) throw ArgumentError("There is no ground to bake a navigation mesh from");
    if (!source.Areas.empty() && source.Areas.size() != source.Triangles.size() / 3)
        throw ArgumentError("Each triangle of the ground needs an area, or none does");
    Ground ground{source, {}, {}, {}, 0};
    Spread(ground);
    const std::size_t tiles = ground.Triangles.size();
    std::vector<Bytes> baked(tiles * AgentTypeCount);
    std::atomic<std::size_t> next{0};
    std::atomic<bool> failed{false};
    {
        std::vector<std::jthread> workers;
        const unsigned count =
            std::max(1u, std::min(std::thread::hardware_concurrency(), static_cast<unsigned>(baked.size() / 16)));
        const auto work = [&] {
            for (std::size_t i = next++; i < baked.size() && !failed; i = next++) {
                const auto tile = static_cast<int>(i % tiles);
                try {
                    baked[i] = BakeTile(ground, NavigationAgentTypes[i / tiles], tile % ground.Header.Width,
                                        tile / ground.Header.Width);
                } catch (const std::exception&) {
                    failed = true;
                }
            }
        };
        for (unsigned i = 1; i < count; ++i) workers.emplace_back(work);
        work();
    }
    if (failed) throw InvalidOperationError("Baking the navigation mesh failed");

    Bytes result;
    for (std::size_t i = 0; i < baked.size(); ++i)
        for (std::size_t at = 0; at < baked[i].size(); ++ground.Header.TileCount[i / tiles]) {
            NavigationTileHeader sizes;
            std::memcpy(&sizes, &baked[i][at], sizeof sizes);
            at += sizeof sizes + NavigationTileHeader::Padded(sizes.CellsSize) + sizes.MeshSize;
        }
    Append(result, &ground.Header, sizeof ground.Header);
    for (const Bytes& bytes : baked) result.insert(result.end(), bytes.begin(), bytes.end());
    return result;
}

}  // namespace engine
