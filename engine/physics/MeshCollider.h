#pragma once
#include <cstdint>
#include <vector>

#include "engine/physics/Collider.h"

namespace engine {

/// Triangles that face (b-a) x (c-a): from behind nothing touches them. Below a RigidBody it is the points' convex
/// hull.
class MeshCollider : public Collider {
public:
    const std::vector<Vector3>& Points() const { return _points; }
    const std::vector<std::uint32_t>& Triangles() const { return _triangles; }
    void SetMesh(std::vector<Vector3> points, std::vector<std::uint32_t> triangles);
    bool IsConvex() const { return _isConvex; }
    void SetConvex(bool convex);
    /// Large ground is cut along a grid of the world: things that slide fast sink into triangles of many metres.
    float CutSize() const { return _cutSize; }
    void SetCutSize(float size);

protected:
    btCollisionShape* MakeShape(Vector3 scale, bool moves, Place& place) const override;

private:
    std::vector<Vector3> _points;
    std::vector<std::uint32_t> _triangles;
    bool _isConvex = false;
    float _cutSize = 0;  // m; 10 for streets, 0: as it is

    DESCRIBED(MeshCollider)
};

}  // namespace engine
