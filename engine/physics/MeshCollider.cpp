/*
 * Holds a triangle mesh and makes its collision shape: a convex hull if that is set or the
 * collider moves, otherwise one-sided triangles. Each setter ends in Reshape, so that the shape
 * follows the data.
 */
#include "engine/physics/MeshCollider.h"

#include "engine/base/Errors.h"
#include "engine/physics/MeshShape.h"

namespace engine {

DESCRIBE_DERIVED(MeshCollider, Collider, _points, _triangles, _isConvex, _cutSize)

void MeshCollider::SetMesh(std::vector<Vector3> points, std::vector<std::uint32_t> triangles) {
    // Checked before anything is assigned, so a throw leaves the previous mesh untouched.
    for (const std::uint32_t corner : triangles)
        if (corner >= points.size()) throw ArgumentOutOfRangeError("A triangle's corner is not a point of the mesh");
    _points = std::move(points);
    _triangles = std::move(triangles);
    Reshape();
}
void MeshCollider::SetConvex(bool convex) {
    _isConvex = convex;
    Reshape();
}
void MeshCollider::SetCutSize(float size) {
    _cutSize = size;
    Reshape();
}

btCollisionShape* MeshCollider::MakeShape(Vector3 scale, bool moves, Place& /*place*/) const {
    if (_points.empty()) return nullptr;
    std::vector<Vector3> points = _points;
    for (Vector3& point : points) point *= scale;
    if (_isConvex || moves) {
        auto* hull = new btConvexHullShape;
        // Passing false puts off the bounding box, which is then computed once for all points
        // below.
        for (const Vector3& point : points) hull->addPoint(ToBullet(point), false);
        hull->setMargin(0.005f);
        hull->optimizeConvexHull();
        hull->recalcLocalAabb();
        return hull;
    }
    if (_triangles.size() < 3) return nullptr;
    // Drops an incomplete triangle at the end: of 8 indices, 6 remain.
    std::vector<std::uint32_t> triangles(_triangles.begin(),
                                         _triangles.end() - static_cast<std::ptrdiff_t>(_triangles.size() % 3));
    if (scale.x * scale.y * scale.z < 0)  // mirrored: otherwise all faces would point inwards
        for (std::size_t i = 0; i < triangles.size(); i += 3) std::swap(triangles[i + 1], triangles[i + 2]);
    // Comes after scaling, so the squares have the same size whatever the object's scale.
    if (_cutSize > 0) CutAlongGrid(points, triangles, _cutSize);
    return new MeshShape(std::move(points), std::move(triangles));
}

}  // namespace engine
