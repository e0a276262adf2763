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

/// A path of straight pieces, addressed by the distance along it.
class VertexPath {
public:
    VertexPath() = default;
    explicit VertexPath(std::vector<Vector3> vertices);
    /// Adds a vertex wherever the curve has turned by `maxAngle` degrees, but none nearer to the last one than
    /// `minDistance`; samples the curve every `accuracy` metres.
    VertexPath(const BezierPath& path, float maxAngle, float minDistance, float accuracy);

    const std::vector<Vector3>& Vertices() const { return _vertices; }
    float Length() const { return _distances.empty() ? 0 : _distances.back(); }
    Vector3 PointAtDistance(float distance) const;      // clamped to the ends
    Vector3 DirectionAtDistance(float distance) const;  // of length 1
    float ClosestDistance(Vector3 point) const;         // along the path

private:
    std::size_t PieceAt(float distance) const;
    std::vector<Vector3> _vertices;
    std::vector<float> _distances;  // of each vertex, from the start
};

}  // namespace engine
