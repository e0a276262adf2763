#pragma once
#include <vector>

#include "engine/base/Vector.h"

namespace engine {

/// Cubic curves, one after the other: a place, two handles, the next place, and so on.
struct BezierPath {
    std::vector<Vector3> Points;
    std::size_t CurveCount() const { return Points.size() < 4 ? 0 : (Points.size() - 1) / 3; }
    Vector3 At(std::size_t curve, float share) const;
};

/// A path of straight pieces, by the way along it.
class VertexPath {
public:
    VertexPath() = default;
    explicit VertexPath(std::vector<Vector3> vertices);
    /// A new vertex wherever the curve has turned by so many degrees, but none nearer to the last one than that; the
    /// curve is looked at in steps of `accuracy` metres.
    VertexPath(const BezierPath& path, float maxAngle, float minDistance, float accuracy);

    const std::vector<Vector3>& Vertices() const { return _vertices; }
    float Length() const { return _distances.empty() ? 0 : _distances.back(); }
    Vector3 PointAtDistance(float distance) const;      // the ends beyond them
    Vector3 DirectionAtDistance(float distance) const;  // of length 1
    float ClosestDistance(Vector3 point) const;         // along the path

private:
    std::size_t PieceAt(float distance) const;
    std::vector<Vector3> _vertices;
    std::vector<float> _distances;  // of each vertex from the start
};

}  // namespace engine
