/*
 * Builds Bullet triangle meshes that own their data, and cuts large triangles into the squares of
 * a grid. The Bullet shape points into the vectors of MeshShapeData, which are filled just before
 * it is constructed; the edge information follows at once or on another thread. CutAlongGrid
 * treats each triangle as a polygon, splits it along x and then z, and turns the pieces back into
 * triangles.
 */
#include "engine/physics/MeshShape.h"

#include <BulletCollision/CollisionDispatch/btInternalEdgeUtility.h>

#include <cmath>

namespace engine {
namespace {

btStridingMeshInterface* Fill(MeshShapeData& data, std::vector<Vector3> points, std::vector<std::uint32_t> triangles) {
    // The vectors are moved into their final place first, because the mesh description keeps raw
    // pointers into them. They must not be resized as long as the shape exists.
    data.Points = std::move(points);
    data.Triangles = std::move(triangles);
    btIndexedMesh mesh;
    mesh.m_numTriangles = static_cast<int>(data.Triangles.size() / 3);
    mesh.m_triangleIndexBase = reinterpret_cast<const unsigned char*>(data.Triangles.data());
    mesh.m_triangleIndexStride = 3 * sizeof(std::uint32_t);
    mesh.m_numVertices = static_cast<int>(data.Points.size());
    mesh.m_vertexBase = reinterpret_cast<const unsigned char*>(data.Points.data());
    mesh.m_vertexStride = sizeof(Vector3);
    data.Array.addIndexedMesh(mesh, PHY_INTEGER);
    return &data.Array;
}

using Polygon = std::vector<Vector3>;

/// The parts on each side of the plane where the axis is `at`.
void Split(const Polygon& polygon, int axis, float at, Polygon& below, Polygon& above) {
    below.clear();
    above.clear();
    for (std::size_t i = 0; i < polygon.size(); ++i) {
        const Vector3 a = polygon[i], b = polygon[(i + 1) % polygon.size()];
        const float da = a[axis] - at, db = b[axis] - at;
        // A corner on the plane goes to both parts. A polygon that merely touches the plane leaves
        // fewer than three corners on the other side, which CutAlong drops.
        if (da <= 0) below.push_back(a);
        if (da >= 0) above.push_back(a);
        if ((da < 0 && db > 0) || (da > 0 && db < 0)) {
            // Always starts from the lower end, so both triangles at an edge get the same point.
            const Vector3 low = da < 0 ? a : b, high = da < 0 ? b : a;
            // Between 4 and 14 with the plane at 10, the factor is 0.6.
            Vector3 cut = low + (high - low) * ((at - low[axis]) / (high[axis] - low[axis]));
            // Rounding could leave the point slightly beside the plane, and the pieces would not
            // end exactly on it.
            cut[axis] = at;
            below.push_back(cut);
            above.push_back(cut);
        }
    }
}

void CutAlong(std::vector<Polygon>& polygons, int axis, float size) {
    std::vector<Polygon> pieces;
    Polygon below, above;
    for (Polygon& polygon : polygons) {
        float low = polygon[0][axis], high = low;
        for (const Vector3& p : polygon) {
            low = std::min(low, p[axis]);
            high = std::max(high, p[axis]);
        }
        // The first grid line strictly above the low end: for a size of 10, a low of 3 gives 10,
        // 10 gives 20 and -3 gives 0.
        for (float at = (std::floor(low / size) + 1) * size; at < high; at += size) {
            Split(polygon, axis, at, below, above);
            if (below.size() >= 3) pieces.push_back(below);
            // The next line cuts only what is left above this one.
            polygon = above;
            if (polygon.size() < 3) break;
        }
        if (polygon.size() >= 3) pieces.push_back(std::move(polygon));
    }
    polygons.swap(pieces);
}

}  // namespace

// MeshShapeData is the first base and thus exists before the Bullet shape, whose constructor
// already reads the data that Fill returns.
MeshShape::MeshShape(std::vector<Vector3> points, std::vector<std::uint32_t> triangles)
    : btBvhTriangleMeshShape(Fill(*this, std::move(points), std::move(triangles)), true) {
    constexpr std::size_t Many = 10'000;  // corners
    setMargin(0);
    const auto find = [this] { btGenerateInternalEdgeInfo(this, &Edges); };
    if (Triangles.size() < Many) {
        find();
    } else {
        // Destroying this future waits for the thread. Members go before bases, so the thread is
        // done before the triangles and edges it uses disappear.
        _findsEdges = std::async(std::launch::async, find);
    }
}

btVector3 MeshShape::Normal(int triangle) const {
    const std::uint32_t* corner = &Triangles[static_cast<std::size_t>(triangle) * 3];
    const btVector3 a = ToBullet(Points[corner[0]]);
    return (ToBullet(Points[corner[1]]) - a).cross(ToBullet(Points[corner[2]]) - a);
}

void CutAlongGrid(std::vector<Vector3>& points, std::vector<std::uint32_t>& triangles, float size) {
    std::vector<Vector3> newPoints;
    std::vector<std::uint32_t> newTriangles;
    std::vector<Polygon> polygons;
    for (std::size_t i = 0; i + 2 < triangles.size(); i += 3) {
        polygons.assign(1, {points[triangles[i]], points[triangles[i + 1]], points[triangles[i + 2]]});
        CutAlong(polygons, 0, size);
        CutAlong(polygons, 2, size);
        for (const Polygon& polygon : polygons) {
            const auto first = static_cast<std::uint32_t>(newPoints.size());
            newPoints.insert(newPoints.end(), polygon.begin(), polygon.end());
            // A fan from the first corner is enough because a cut triangle stays convex. Five
            // corners give 0 1 2, 0 2 3 and 0 3 4, which face the same way as the original.
            for (std::uint32_t k = 2; k < polygon.size(); ++k)
                newTriangles.insert(newTriangles.end(), {first, first + k - 1, first + k});
        }
    }
    points = std::move(newPoints);
    triangles = std::move(newTriangles);
}

}  // namespace engine
