/*
 * Does the plane geometry of the plan: lines measured in metres, outlines and turned rectangles. A
 * Polyline keeps its corners and, in step with them, each one's distance from the start; the
 * constructor builds both, and the methods that make or extend a line go through it. Looking up a
 * place needs at least two corners. MeetingOf turns a crossing of single pieces into places on
 * whole lines.
 */
#include "tools/city/Polyline.h"

#include <algorithm>
#include <cmath>
#include <limits>

#include "engine/base/Errors.h"

namespace city {

// Points less than 1 cm from the last one kept are dropped, so that At never divides by a length
// of 0. (0, 0), (3, 4), (3, 4), (3, 10) gives the places 0, 5, 11.
Polyline::Polyline(std::vector<Vector2> points) {
    for (Vector2 point : points) {
        if (!_points.empty() && Distance(_points.back(), point) < 0.01f) continue;
        _places.push_back(_points.empty() ? 0 : _places.back() + Distance(_points.back(), point));
        _points.push_back(point);
    }
}

Polyline Polyline::Rounded(const std::vector<Vector2>& line, float radius, bool closed) {
    std::vector<Vector2> points;
    const std::size_t count = line.size();
    for (std::size_t i = 0; i < count; ++i) {
        const bool isEnd = !closed && (i == 0 || i + 1 == count);
        const Vector2 at = line[i], before = Normalized(at - line[(i + count - 1) % count]),
                      after = Normalized(line[(i + 1) % count] - at);
        const float turn = isEnd ? 0 : std::atan2(Turn(before, after), Dot(before, after));
        if (isEnd || radius <= 0 || std::abs(turn) < 0.05f) {
            points.push_back(at);
            continue;
        }
        const float side = turn > 0 ? 1.0f : -1.0f;
        // The arc touches both pieces this far from the corner, so they must be long enough for
        // it. A right angle with radius 6 starts 6 m before the corner and ends 6 m after it, in 4
        // steps.
        const Vector2 start = at - before * (radius * std::tan(std::abs(turn) / 2));
        const Vector2 middle = start + LeftOf(before) * (radius * side);
        const int steps = std::max(static_cast<int>(std::ceil(radius * std::abs(turn) / 3)), 2);
        for (int k = 0; k <= steps; ++k) {
            const float angle = turn * static_cast<float>(k) / static_cast<float>(steps);
            const Vector2 arm = start - middle;
            points.push_back(middle + Vector2{arm.x * std::cos(angle) - arm.y * std::sin(angle),
                                              arm.x * std::sin(angle) + arm.y * std::cos(angle)});
        }
    }
    if (closed) points.push_back(points.front());
    return Polyline(std::move(points));
}

// A corner belongs to the piece that starts there, and places off either end use the first or last
// piece. With places 0, 5, 11, both 5 and 11 give piece 1.
std::size_t Polyline::PieceAt(float place) const {
    const auto next = std::upper_bound(_places.begin(), _places.end(), place);
    return std::clamp<std::size_t>(static_cast<std::size_t>(next - _places.begin()), 1, _places.size() - 1) - 1;
}
Vector2 Polyline::At(float place) const {
    const std::size_t i = PieceAt(place);
    return Lerp(_points[i], _points[i + 1], (place - _places[i]) / (_places[i + 1] - _places[i]));
}
Vector2 Polyline::Direction(float place) const {
    const std::size_t i = PieceAt(place);
    return Normalized(_points[i + 1] - _points[i]);
}
Polyline Polyline::Part(float from, float to) const {
    std::vector<Vector2> points{At(from)};
    // Corners within 1 cm of an end are left out: the constructor keeps the earlier of two close
    // points and would drop the exact end.
    for (std::size_t i = 0; i < _points.size(); ++i)
        if (_places[i] > from + 0.01f && _places[i] < to - 0.01f) points.push_back(_points[i]);
    points.push_back(At(to));
    return Polyline(std::move(points));
}
Polyline Polyline::Reversed() const { return Polyline({_points.rbegin(), _points.rend()}); }

Polyline Polyline::Beside(float left) const {
    std::vector<Vector2> points;
    for (std::size_t i = 0; i < _points.size(); ++i) {
        const Vector2 before =
            Normalized(_points[std::max<std::size_t>(i, 1)] - _points[std::max<std::size_t>(i, 1) - 1]);
        const std::size_t next = std::min(i + 1, _points.size() - 1);
        const Vector2 after = Normalized(_points[next] - _points[next - 1]);
        const Vector2 along = Normalized(before + after);
        // A corner moves further than the pieces do, to keep them at the full distance: 2 m beside
        // a right angle becomes 2.83 m. The 0.3 limits this to 3.33 times the distance at sharp
        // bends.
        points.push_back(_points[i] + LeftOf(along) * (left / std::max(Dot(along, before), 0.3f)));
    }
    return Polyline(std::move(points));
}
// Built anew because the added places must count from this line's start. The shared point merges
// in the constructor.
void Polyline::Append(const Polyline& next) {
    std::vector<Vector2> points = _points;
    points.insert(points.end(), next._points.begin(), next._points.end());
    *this = Polyline(std::move(points));
}

// Of equally near pieces the first wins. With fewer than two corners the place is 0 and the
// distance the largest float.
float Polyline::Nearest(Vector2 point, float* distance) const {
    float best = std::numeric_limits<float>::max(), place = 0;
    for (std::size_t i = 0; i + 1 < _points.size(); ++i) {
        const Vector2 near = ClosestPointOnSegment(point, _points[i], _points[i + 1]);
        if (Distance(near, point) >= best) continue;
        best = Distance(near, point);
        place = _places[i] + Distance(_points[i], near);
    }
    if (distance != nullptr) *distance = best;
    return place;
}

// Solves a + u * s = c + v * t. Nearly parallel pieces don't count as crossing, touching ends do.
// (0, 0) to (4, 0) and (1, -1) to (1, 3) give 0.25 for both.
std::optional<Vector2> CrossPieces(Vector2 a, Vector2 b, Vector2 c, Vector2 d) {
    const Vector2 u = b - a, v = d - c;
    const float cross = Turn(u, v);
    if (std::abs(cross) < 1e-6f * Length(u) * Length(v)) return {};
    const float s = Turn(c - a, v) / cross, t = Turn(c - a, u) / cross;
    if (s < 0 || s > 1 || t < 0 || t > 1) return {};
    return Vector2{s, t};
}

// Searches the first line from its end and the other from its start, so of several crossings the
// one on the latest piece of the first line wins. placeA and placeB are where the current pieces
// start. The first line must not be empty.
std::optional<Vector2> MeetingOf(const Polyline& first, const Polyline& next) {
    const auto& a = first.Points();
    const auto& b = next.Points();
    float placeA = first.Length();
    for (std::size_t i = a.size() - 1; i-- > 0;) {
        placeA -= Distance(a[i], a[i + 1]);
        float placeB = 0;
        for (std::size_t k = 0; k + 1 < b.size(); ++k) {
            if (const auto at = CrossPieces(a[i], a[i + 1], b[k], b[k + 1]))
                return Vector2{placeA + at->x * Distance(a[i], a[i + 1]), placeB + at->y * Distance(b[k], b[k + 1])};
            placeB += Distance(b[k], b[k + 1]);
        }
    }
    return {};
}

float AreaOf(const Polygon& polygon) {
    float area = 0;
    for (std::size_t i = 0; i < polygon.size(); ++i) area += Turn(polygon[i], polygon[(i + 1) % polygon.size()]);
    return area / 2;
}
// Counts the edges to the right of the point; an odd number means inside. Level edges fail the
// first test, before the division.
bool IsInside(const Polygon& polygon, Vector2 point) {
    bool inside = false;
    for (std::size_t i = 0, k = polygon.size() - 1; i < polygon.size(); k = i++) {
        const Vector2 a = polygon[i], b = polygon[k];
        if ((a.y > point.y) != (b.y > point.y) && point.x < (b.x - a.x) * (point.y - a.y) / (b.y - a.y) + a.x)
            inside = !inside;
    }
    return inside;
}
float DistanceTo(const Polygon& polygon, Vector2 point) {
    float best = std::numeric_limits<float>::max();
    for (std::size_t i = 0; i < polygon.size(); ++i)
        best = std::min(best,
                        Distance(point, ClosestPointOnSegment(point, polygon[i], polygon[(i + 1) % polygon.size()])));
    return best;
}

// Keeps the number and order of corners. A counter-clockwise outline shrinks for values above 0: 1
// m turns a 10 m square into one of 8 m.
Polygon Beside(const Polygon& polygon, float left) {
    Polygon moved;
    const std::size_t count = polygon.size();
    for (std::size_t i = 0; i < count; ++i) {
        const Vector2 before = Normalized(polygon[i] - polygon[(i + count - 1) % count]),
                      along = Normalized(before + Normalized(polygon[(i + 1) % count] - polygon[i]));
        moved.push_back(polygon[i] + LeftOf(along) * (left / std::max(Dot(along, before), 0.3f)));
    }
    return moved;
}

// Cuts off one corner at a time until three are left. The result holds indices into the polygon,
// three per triangle, and needs at least three corners to start with.
std::vector<std::uint32_t> Triangulate(const Polygon& polygon) {
    std::vector<std::uint32_t> left, triangles;
    for (std::uint32_t i = 0; i < polygon.size(); ++i) left.push_back(i);
    while (left.size() > 3) {
        // Of all corners that can be cut off, take the one with the best triangle: long slivers look bad.
        std::size_t best = left.size();
        float bestShape = 0;
        for (std::size_t i = 0; i < left.size(); ++i) {
            const Vector2 a = polygon[left[(i + left.size() - 1) % left.size()]], b = polygon[left[i]],
                          c = polygon[left[(i + 1) % left.size()]];
            const float turn = Turn(b - a, c - b);
            if (turn <= 0) continue;
            const bool isFree = std::none_of(left.begin(), left.end(), [&](std::uint32_t other) {
                const Vector2 p = polygon[other];
                // Compared by position, so another corner at the same spot doesn't block the cut.
                if (p == a || p == b || p == c) return false;
                return Turn(b - a, p - a) >= 0 && Turn(c - b, p - b) >= 0 && Turn(a - c, p - c) >= 0;
            });
            const float longest = std::max({SquaredLength(b - a), SquaredLength(c - b), SquaredLength(a - c)});
            // Twice the area over the longest side squared: a right angle between sides of 1 and 1
            // gives 0.5, between 10 and 0.1 about 0.01.
            const float shape = turn / longest + 1e-6f;
            if (!isFree || shape <= bestShape) continue;
            best = i;
            bestShape = shape;
        }
        if (best == left.size()) {  // only straight corners are left
            const auto flat = std::find_if(left.begin(), left.end(), [&](const std::uint32_t& corner) {
                const auto i = static_cast<std::size_t>(&corner - left.data());
                const Vector2 a = polygon[left[(i + left.size() - 1) % left.size()]], b = polygon[corner],
                              c = polygon[left[(i + 1) % left.size()]];
                return std::abs(Turn(b - a, c - b)) < 0.01f;
            });
            if (flat == left.end()) throw InvalidOperationError("A piece of ground crosses itself");
            left.erase(flat);
            continue;
        }
        triangles.insert(triangles.end(),
                         {left[(best + left.size() - 1) % left.size()], left[best], left[(best + 1) % left.size()]});
        left.erase(left.begin() + static_cast<std::ptrdiff_t>(best));
    }
    triangles.insert(triangles.end(), left.begin(), left.end());
    return triangles;
}

// Counter-clockwise from the back left. Forward must have length 1, or the sizes are no longer
// metres.
Polygon Plot::Corners(float more) const {
    const Vector2 across = RightOf(Forward) * (HalfSize.x + more), along = Forward * (HalfSize.y + more);
    return {Middle - across - along, Middle + across - along, Middle + across + along, Middle - across + along};
}
bool Plot::Overlaps(const Plot& other, float gap) const {
    const Polygon a = Corners(gap), b = other.Corners();
    // Rectangles are apart exactly when their shadows are apart along one of these side
    // directions. Merely touching is no overlap, and the gap widens this plot alone.
    for (Vector2 axis : {Forward, RightOf(Forward), other.Forward, RightOf(other.Forward)}) {
        float lowA = 1e9f, highA = -1e9f, lowB = 1e9f, highB = -1e9f;
        for (Vector2 p : a) lowA = std::min(lowA, Dot(p, axis)), highA = std::max(highA, Dot(p, axis));
        for (Vector2 p : b) lowB = std::min(lowB, Dot(p, axis)), highB = std::max(highB, Dot(p, axis));
        if (highA <= lowB || highB <= lowA) return false;
    }
    return true;
}
bool Plot::Contains(Vector2 point, float more) const {
    return std::abs(Dot(point - Middle, Forward)) <= HalfSize.y + more &&
           std::abs(Dot(point - Middle, RightOf(Forward))) <= HalfSize.x + more;
}

}  // namespace city
