#pragma once
#include <cstdint>
#include <vector>

#include "engine/physics/Collider.h"

namespace engine {

/// Triangles facing (b-a) x (c-a): things pass through from behind. Below a RigidBody it becomes the convex hull of its
/// points.
class MeshCollider : public Collider {
public:
    const std::vector<Vector3>& Points() const { return _points; }
    const std::vector<std::uint32_t>& Triangles() const { return _triangles; }
    void SetMesh(std::vector<Vector3> points, std::vector<std::uint32_t> triangles);
    bool IsConvex() const { return _isConvex; }
    void SetConvex(bool convex);
    /// Cuts large ground along a grid of the world: things that slide fast sink into very large triangles.
    float CutSize() const { return _cutSize; }
    void SetCutSize(float size);

protected:
    btCollisionShape* MakeShape(Vector3 scale, bool moves, Place& place) const override;

private:
    std::vector<Vector3> _points;
    std::vector<std::uint32_t> _triangles;
    bool _isConvex = false;
    float _cutSize = 0;  // m; 10 for streets, 0: not cut

    DESCRIBED(MeshCollider)
};

}  // namespace engine
