/*
 * Turns cubic curves into straight pieces and answers questions by distance along them. Split
 * samples the curves and keeps the vertices where they bend; the constructor then sums up the
 * distance of each vertex. Lookups search those sums for the piece, then work within it, so both
 * lists must keep the same length and order.
 */
#include "engine/base/VertexPath.h"

#include <algorithm>
#include <cmath>
#include <limits>

#include "engine/base/Geometry.h"
#include "engine/base/Math.h"

namespace engine {
namespace {

std::vector<Vector3> Split(const BezierPath& path, float maxAngle, float minDistance, float accuracy) {
    std::vector<Vector3> vertices;
    // Fewer than four points make no curve and become the vertices unchanged; an empty list ends
    // here, before front() is called.
    if (path.CurveCount() == 0) return path.Points;
    vertices.push_back(path.Points.front());
    Vector3 before = path.Points.front(), direction{0};
    for (std::size_t curve = 0; curve < path.CurveCount(); ++curve) {
        const Vector3* p = &path.Points[curve * 3];
        // A curve is no longer than the lines through its handles, so this errs towards more
        // samples: length 10 at accuracy 0.5 gives 20 steps.
        float length = Distance(p[0], p[1]) + Distance(p[1], p[2]) + Distance(p[2], p[3]);  // at most
        int steps = std::max(1, CeilToInt(length / std::max(accuracy, 1e-3f)));
        for (int step = 1; step <= steps; ++step) {
            Vector3 next = path.At(curve, static_cast<float>(step) / static_cast<float>(steps));
            if (direction == Vector3{0}) direction = next - before;
            bool hasTurned = Angle(direction, next - before) > maxAngle;
            // The turn is measured from the first step after the last vertex, so gentle bends add
            // up: at 4 degrees a step and a limit of 10, the third turn (12) places one. If that
            // is too near, the old direction stays and the next sample tries again.
            if (hasTurned && Distance(vertices.back(), before) >= minDistance) {
                vertices.push_back(before);
                direction = next - before;
            }
            before = next;
        }
    }
    vertices.push_back(before);
    return vertices;
}

}  // namespace

Vector3 BezierPath::At(std::size_t curve, float share) const {
    const Vector3* p = &Points.at(curve * 3);
    return Bezier(p[0], p[1], p[2], p[3], share);
}

VertexPath::VertexPath(std::vector<Vector3> vertices) : _vertices(std::move(vertices)) {
    float distance = 0;
    for (std::size_t i = 0; i < _vertices.size(); ++i) {
        if (i > 0) distance += Distance(_vertices[i - 1], _vertices[i]);
        _distances.push_back(distance);
    }
}
VertexPath::VertexPath(const BezierPath& path, float maxAngle, float minDistance, float accuracy)
    : VertexPath(Split(path, maxAngle, minDistance, accuracy)) {}

/// The last vertex before that place; never the very last one.
std::size_t VertexPath::PieceAt(float distance) const {
    // Leaving out both ends keeps the result a valid piece: for distances 0, 2, 5, asking for -1
    // gives 0, and 3 or 9 gives 1. Callers must have at least two vertices.
    auto next = std::upper_bound(_distances.begin() + 1, _distances.end() - 1, distance);
    return static_cast<std::size_t>(next - _distances.begin()) - 1;
}

Vector3 VertexPath::PointAtDistance(float distance) const {
    if (_vertices.size() < 2) return _vertices.empty() ? Vector3{0} : _vertices[0];
    std::size_t i = PieceAt(distance);
    return Lerp(_vertices[i], _vertices[i + 1], InverseLerp(_distances[i], _distances[i + 1], distance));
}

Vector3 VertexPath::DirectionAtDistance(float distance) const {
    if (_vertices.size() < 2) return Vector3{0};
    std::size_t i = PieceAt(distance);
    return Normalized(_vertices[i + 1] - _vertices[i]);
}

float VertexPath::ClosestDistance(Vector3 point) const {
    float nearest = std::numeric_limits<float>::infinity(), found = 0;
    for (std::size_t i = 0; i + 1 < _vertices.size(); ++i) {
        Vector3 place = ClosestPointOnSegment(point, _vertices[i], _vertices[i + 1]);
        float away = SquaredLength(point - place);
        // On a tie the earlier piece wins.
        if (away >= nearest) continue;
        nearest = away;
        found = _distances[i] + Distance(_vertices[i], place);
    }
    return found;
}

}  // namespace engine
