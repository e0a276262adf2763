/*
 * Turns a chain of points into lanes, and finds places on them by point, by distance or by
 * nearness. Editing a road changes the points; CalculateDistanceAndDirections() then derives
 * lengths and directions from them and drops the cached shares. Initialize() rebuilds those
 * shares, each point's part of the total length from 0 to 1, and the searches by distance depend
 * on them. Places are first found on the line through the points, then moved sideways into a lane
 * by ToLane().
 */
#include "game/city/traffic/roads/Road.h"

#include <limits>

#include "engine/base/Errors.h"
#include "engine/base/Geometry.h"
#include "engine/base/Log.h"
#include "engine/base/Math.h"

namespace game {

DESCRIBE(RoadPoint, position, direction, right, distance, hasForwardRoadSide, hasBackwardRoadSide)
DESCRIBE(Road, points, distance, centerOffset, laneWidth, forwardLanes, backwardLanes)

namespace {

/// How far the point's nearest place is between the two others: 0 to 1, or beyond them.
float ShareOf(Vector3 from, Vector3 to, Vector3 point) {
    // Projects the point onto the line: from x = 0 to x = 10, a point at x = 4 gives 40 / 100 =
    // 0.4, however far to the side it is. The two ends must differ, or this divides by zero.
    return Dot(point - from, to - from) / SquaredLength(to - from);
}

/// The largest float if the nearest place is one of the ends.
float SquaredDistanceToSegment(Vector3 from, Vector3 to, Vector3 point) {
    float share = ShareOf(from, to, point);
    return share >= 0 && share <= 1 ? SquaredLength(point - (from + (to - from) * share))
                                    : std::numeric_limits<float>::max();
}

}  // namespace

// Equal sizes mean that the shares are already there, so calling it again costs nothing. Pieces of
// 30 m and 10 m give the shares 0, 0.75 and 1.
void Road::Initialize() {
    if (_normalizedDistances.size() == points.size()) {
        return;
    }
    _normalizedDistances.assign(points.size(), 0);
    float way = 0;
    for (std::size_t i = 1; i < points.size(); ++i) {
        way += points[i].distance;
        // The last share is set to exactly 1, so that rounding in the sum can't leave it slightly
        // off.
        _normalizedDistances[i] = i + 1 == points.size() ? 1 : way / distance;
    }
}

// For the last point both values are the total length, as no point follows it. Before Initialize()
// there are no shares, and at() throws.
Vector2 Road::GetDistancesSegment(int pointIndex) const {
    auto at = [&](int index) { return _normalizedDistances.at(static_cast<std::size_t>(index)) * distance; };
    return {at(pointIndex), at(std::min(pointIndex + 1, LastIndex()))};
}

Vector3 Road::GetCapPosition(bool inFirstPoint) const {
    if (points.empty()) {
        Log::Error("No points found");
        return Vector3{0};
    }
    return (inFirstPoint ? points.front() : points.back()).position;
}

// Stored directions run from the first point to the last, so the one at the first point is
// reversed to point outwards. The road must have a point.
Vector3 Road::GetCapDirection(bool firstPoint) const {
    return firstPoint ? -points.front().direction : points.back().direction;
}

// Traffic leaves at the first point in the backward lanes and enters there in the forward ones,
// which is how GetOutPosition() and GetInPosition() choose the direction. The roadside doesn't
// count as a lane here: its index gives the end of the middle line.
Vector3 Road::GetEnd(bool firstPoint, bool forward, int laneIndex) const {
    if (laneIndex < GetLanesCount(forward)) {
        return GetPointOnLane(forward, laneIndex, firstPoint ? 0 : LastIndex());
    }
    Log::Warning("The lane index is outside the lanes");
    return GetCapPosition(firstPoint);
}

// The half puts the place in the middle of the lane. With a width of 5 and no offset, lane 1 is
// 7.5 m to the right going forward and 7.5 m to the left going backward. The centre offset shifts
// both directions the same way.
Vector3 Road::ToLane(Vector3 right, bool forward, int laneIndex) const {
    float fromMiddle = (static_cast<float>(laneIndex) + 0.5f) * laneWidth;
    return right * (centerOffset + (forward ? fromMiddle : -fromMiddle));
}

// The index is counted from the first point in both directions, unlike in GetDirection(). An int
// as the last argument selects this overload, a float the one by distance.
Vector3 Road::GetPointOnLane(bool forward, int laneIndex, int pointIndex) const {
    const RoadPoint& point = points.at(static_cast<std::size_t>(pointIndex));
    return point.position + ToLane(point.right, forward, laneIndex);
}

Vector3 Road::GetPointOnLane(bool forward, int laneIndex, float distanceOnRoad) const {
    // A single point has no segment to follow and no length to divide by, so the lane is ignored.
    if (points.size() == 1) {
        return points[0].position;
    }
    float share = distanceOnRoad / distance;
    std::size_t i = 0;
    // Stops at the last segment at the latest, so that i + 1 is still a point. With shares 0, 0.75
    // and 1 on 40 m, a distance of 35 is the share 0.875: i becomes 1, and the place is halfway
    // along that segment.
    while (i + 2 < points.size() && share > _normalizedDistances.at(i + 1)) {
        ++i;
    }
    Vector3 place = Lerp(points.at(i).position, points.at(i + 1).position,
                         InverseLerp(_normalizedDistances.at(i), _normalizedDistances.at(i + 1), share));
    // An index beyond the lanes is reduced to the roadside: with 2 lanes, 5 becomes 2. The
    // sideways direction of the segment's first point serves for the whole segment.
    return place + ToLane(points[i].right, forward, std::min(laneIndex, GetLanesCount(forward)));
}

Vector3 Road::GetRoadSidePosition(bool forward, int pointIndex) const {
    return GetPointOnLane(forward, GetLanesCount(forward), pointIndex);
}

// Going backward, index 0 is the last point, and the stored direction is reversed.
Vector3 Road::GetDirection(bool forward, int pointIndex) const {
    return forward ? points.at(static_cast<std::size_t>(pointIndex)).direction
                   : -points.at(static_cast<std::size_t>(LastIndex() - pointIndex)).direction;
}

// Finds the nearest point, then chooses between the two segments that meet there. Other segments
// are not considered. Of equally near points the later one wins.
std::pair<int, int> Road::GetClosestIndexes(Vector3 position) const {
    int closest = 0;
    float best = std::numeric_limits<float>::max();
    for (int i = 0; i <= LastIndex(); ++i) {
        float way = SquaredLength(points[static_cast<std::size_t>(i)].position - position);
        if (way <= best) {
            best = way;
            closest = i;
        }
    }
    // The first point has only the segment after it. This pair assumes a second point; without
    // one, at() throws in the callers.
    if (closest == 0) {
        return {0, 1};
    }
    if (closest < LastIndex()) {
        auto at = [&](int index) { return points[static_cast<std::size_t>(index)].position; };
        // If the position is beside neither segment, as on the outer side of a bend, both
        // distances are the largest float and the segment before the point is taken.
        if (SquaredDistanceToSegment(at(closest), at(closest + 1), position) <
            SquaredDistanceToSegment(at(closest), at(closest - 1), position)) {
            return {closest, closest + 1};
        }
    }
    return {closest - 1, closest};
}

RoadPoint Road::GetClosestPointOnRoad(Vector3 position) const {
    auto [first, second] = GetClosestIndexes(position);
    RoadPoint point = points.at(static_cast<std::size_t>(first));
    Vector3 next = points.at(static_cast<std::size_t>(second)).position;
    // Only the position is moved along the segment; the direction and the roadside flags remain
    // those of its first point.
    point.position = Lerp(point.position, next, ShareOf(point.position, next, position));
    return point;
}

Vector3 Road::GetClosestPositionOnLane(bool forward, Vector3 position, int laneIndex) const {
    RoadPoint point = GetClosestPointOnRoad(position);
    return point.position + ToLane(point.right, forward, laneIndex);
}

float Road::GetClosestDistance(Vector3 position) const {
    auto [first, second] = GetClosestIndexes(position);
    auto i = static_cast<std::size_t>(first);
    auto j = static_cast<std::size_t>(second);
    Vector3 from = points.at(i).position;
    Vector3 to = points.at(j).position;
    // Points closer than about 3 cm (0.001 is a squared length) count as one, which avoids
    // dividing by almost nothing in ShareOf().
    float share = SquaredLength(to - from) < 0.001f ? 0 : ShareOf(from, to, position);
    return distance * Lerp(_normalizedDistances.at(i), _normalizedDistances.at(j), share);
}

int Road::AddPoint(int index, Vector3 position) {
    RoadPoint point;
    point.hasForwardRoadSide = point.hasBackwardRoadSide = true;
    if (!points.empty()) {
        // The new point starts as a copy of the selected one and so inherits its roadside flags;
        // the very first point gets both.
        point = points.at(static_cast<std::size_t>(index));
    }
    point.position = position;
    // Of four points, index 1 inserts at 2, index 3 at 4, and index 0 at 0, before the first. A
    // lone point is followed by the new one instead.
    int at = index > 0 && index < LastIndex() ? index + 1 : 0;
    if (points.size() < 2 || index == LastIndex()) {
        at = static_cast<int>(points.size());
    }
    points.insert(points.begin() + at, point);
    CalculateDistanceAndDirections();
    return at;
}

// Lengths and directions keep their old values until CalculateDistanceAndDirections() is called.
void Road::MovePoint(int index, Vector3 position) {
    if (index < 0 || index > LastIndex()) {
        Log::Warning("Tried to move a point beyond the list of points");
        return;
    }
    points[static_cast<std::size_t>(index)].position = position;
}

void Road::SetRoadSidesForPoint(int index, bool hasForwardRoadSide, bool hasBackwardRoadSide) {
    RoadPoint& point = points.at(static_cast<std::size_t>(index));
    point.hasForwardRoadSide = hasForwardRoadSide;
    point.hasBackwardRoadSide = hasBackwardRoadSide;
}

int Road::RemovePoint(int index) {
    if (index < 0 || index > LastIndex()) {
        Log::Warning("Tried to remove a point beyond the list of points");
        return index;
    }
    points.erase(points.begin() + index);
    CalculateDistanceAndDirections();
    // LastIndex() is already the new one here: removing the last of three points returns 1, and
    // removing the only point returns -1.
    return std::min(index, LastIndex());
}

void Road::CalculateDistanceAndDirections() {
    distance = 0;
    // Without this, Initialize() could find the sizes equal and keep shares that no longer fit the
    // points.
    _normalizedDistances.clear();
    for (std::size_t i = 0; points.size() > 1 && i < points.size(); ++i) {
        Vector3 before = i == 0 ? Vector3{0} : points[i].position - points[i - 1].position;
        Vector3 after = i + 1 == points.size() ? Vector3{0} : points[i + 1].position - points[i].position;
        float length = Length(before);
        distance += length;
        points[i].distance = length;
        if (i == 0 || i + 1 == points.size()) {
            points[i].direction = Normalized(i == 0 ? after : before);
        } else {
            // At a corner the shorter segment has more weight: with 10 m before and 30 m after,
            // the share is 0.25, so the direction stays closer to the one before.
            points[i].direction =
                Normalized(Lerp(Normalized(before), Normalized(after), length / (length + Length(after))));
        }
        // Crossing with straight down keeps this level even on a slope: a direction of +Z gives
        // +X.
        points[i].right = Normalized(Cross(points[i].direction, {0, -1, 0}));
    }
}

}  // namespace game
