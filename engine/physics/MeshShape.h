#pragma once
// For the sources of this folder alone.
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

/// Triangles together with what they are made of, and with the edges along which things slide from one to the next.
class MeshShape final : private MeshShapeData, public btBvhTriangleMeshShape {
public:
    MeshShape(std::vector<Vector3> points, std::vector<std::uint32_t> triangles);

    btVector3 Normal(int triangle) const;  // not of length 1
    /// Those of a large mesh are found beside the main thread. Contacts need them.
    void FinishEdges() const {
        if (_findsEdges.valid()) _findsEdges.get();
    }

private:
    mutable std::future<void> _findsEdges;
};

/// Cuts triangles along the planes x and z = n * size, so that none is larger than a square of the grid.
void CutAlongGrid(std::vector<Vector3>& points, std::vector<std::uint32_t>& triangles, float size);

}  // namespace engine
