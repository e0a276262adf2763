#pragma once
// Only for the sources of this folder.
#include <BulletCollision/CollisionShapes/btTriangleInfoMap.h>

#include <cstdint>
#include <future>
#include <vector>

#include "engine/physics/Bullet.h"

namespace engine {

struct MeshShapeData {
    std::vector<Vector3> Points;
    std::vector<std::uint32_t> Triangles;
    btTriangleIndexVertexArray Array;
    btTriangleInfoMap Edges;
};

/// Owns its triangles, and information on their edges that lets things slide from one triangle to the next.
class MeshShape final : private MeshShapeData, public btBvhTriangleMeshShape {
public:
    MeshShape(std::vector<Vector3> points, std::vector<std::uint32_t> triangles);

    btVector3 Normal(int triangle) const;  // not of length 1
    /// A large mesh finds its edges in the background. Contacts need them.
    void FinishEdges() const {
        if (_findsEdges.valid()) _findsEdges.get();
    }

private:
    mutable std::future<void> _findsEdges;
};

/// Cuts triangles along the planes x and z = n * size, so that each fits into one square of the grid.
void CutAlongGrid(std::vector<Vector3>& points, std::vector<std::uint32_t>& triangles, float size);

}  // namespace engine
