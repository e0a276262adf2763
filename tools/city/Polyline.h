#pragma once
#include <cstdint>
#include <optional>
#include <vector>

#include "engine/base/Geometry.h"
#include "engine/base/Vector.h"

// The city's plan is flat: x and z of the world are x and y here, with north up.

namespace city {
using namespace engine;

inline float Turn(Vector2 a, Vector2 b) { return a.x * b.y - a.y * b.x; }  // above 0: b points to the left of a
inline Vector2 LeftOf(Vector2 direction) { return {-direction.y, direction.x}; }
inline Vector2 RightOf(Vector2 direction) { return {direction.y, -direction.x}; }
inline float YawOf(Vector2 forward) { return std::atan2(forward.x, forward.y) * DegreesPerRadian; }  // degrees
/// Degrees, above 0 to the right.
inline float TurnToRight(Vector2 from, Vector2 to) {
    return -std::atan2(Turn(from, to), Dot(from, to)) * DegreesPerRadian;
}

/// A line with corners. Places on it are metres from its start.
class Polyline {
public:
    Polyline() = default;
    explicit Polyline(std::vector<Vector2> points);
    /// Rounds its corners where they are sharp enough to need it.
    static Polyline Rounded(const std::vector<Vector2>& line, float radius, bool closed);

    const std::vector<Vector2>& Points() const { return _points; }
    float Length() const { return _places.empty() ? 0 : _places.back(); }
    Vector2 At(float place) const;
    Vector2 Direction(float place) const;
    Polyline Part(float from, float to) const;
    Polyline Reversed() const;
    Polyline Beside(float left) const;  // this many metres to its left
    void Append(const Polyline& next);  // `next` starts where this one ends
    float Nearest(Vector2 point, float* distance = nullptr) const;

private:
    std::size_t PieceAt(float place) const;

    std::vector<Vector2> _points;
    std::vector<float> _places;
};

/// Where two pieces cross, as shares of each.
std::optional<Vector2> CrossPieces(Vector2 a, Vector2 b, Vector2 c, Vector2 d);
/// Where the end of one line meets the start of the next, as places on both.
std::optional<Vector2> MeetingOf(const Polyline& first, const Polyline& next);

using Polygon = std::vector<Vector2>;
float AreaOf(const Polygon& polygon);  // above 0: counter-clockwise
bool IsInside(const Polygon& polygon, Vector2 point);
float DistanceTo(const Polygon& polygon, Vector2 point);  // to its edge
/// Moves each corner this far to the left of the outline.
Polygon Beside(const Polygon& polygon, float left);
/// For a counter-clockwise polygon that doesn't cross itself; the triangles are counter-clockwise too.
std::vector<std::uint32_t> Triangulate(const Polygon& polygon);

/// A rectangle at any place and angle.
struct Plot {
    Vector2 Middle{0}, Forward{0, 1};
    Vector2 HalfSize{0};  // across, along its forward

    Polygon Corners(float more = 0) const;
    bool Overlaps(const Plot& other, float gap = 0) const;
    bool Contains(Vector2 point, float more = 0) const;
};

}  // namespace city
