/*
 * Turns a list of markers into a smooth line that can be read at any distance from its start.
 * OnCreated fixes the points and their running distances once; later queries find the segment for
 * a distance and blend position, overtaking room and speed limit within it.
 */
#include "game/vehicles/simulation/AIPath.h"

#include <algorithm>

#include "engine/base/Geometry.h"
#include "engine/base/Math.h"
#include "engine/scene/Transform.h"
#include "game/vehicles/simulation/AIConfigs.h"

namespace game {

DESCRIBE(AIPath::WaypointData, Point, OvertakeZoneLeft, OvertakeZoneRight, SpeedLimit)
DESCRIBE(AIPath, LoopedPath, MaxSpeedLimit, AIConfigAsset, Waypoints)

void AIPath::OnCreated() {
    if (!s_firstPath) s_firstPath = this;
    for (WaypointData& waypoint : Waypoints) waypoint.SpeedLimit = Clamp(waypoint.SpeedLimit, 0.0f, MaxSpeedLimit);
    for (const WaypointData& waypoint : Waypoints)
        _points.push_back(waypoint.Point ? waypoint.Point->Position() : Vector3{0});
    // Closing the loop here gives the way back to the start its own segment and length.
    if (LoopedPath && !_points.empty()) _points.push_back(_points.front());
    float length = 0;
    for (std::size_t i = 0; i < _points.size(); ++i) {
        if (i > 0) length += Distance(_points[i - 1], _points[i]);
        _distances.push_back(length);
    }
}

Vector3 AIPath::CatmullRom(Vector3 p0, Vector3 p1, Vector3 p2, Vector3 p3, float t) {
    return 0.5f * (2.0f * p1 + (p2 - p0) * t + (2.0f * p0 - 5.0f * p1 + 4.0f * p2 - p3) * (t * t) +
                   (3.0f * p1 - p0 - 3.0f * p2 + p3) * (t * t * t));
}

RoutePoint AIPath::GetRoutePosition(float dist) const {
    if (Waypoints.size() < 2) return {};
    const std::size_t n = Waypoints.size();
    const float d = LoopedPath ? Repeat(dist, Length()) : Clamp(dist, 0.0f, Length());
    // With distances 0, 10 and 25, a dist of 15 gives index 2: from marker 1 to marker 2, with a
    // share of (15 - 10) / 15 = 1/3.
    const auto index = static_cast<std::size_t>(std::ranges::upper_bound(_distances, d) - _distances.begin());
    const std::size_t from = (index + n - 1) % n, to = index % n;
    const float share = InverseLerp(_distances[from], _distances[index % _distances.size()], d);
    // The curve needs a neighbour on each side; a loop wraps round, an open path repeats its end
    // point.
    const std::size_t before = LoopedPath ? (index + n - 2) % n : index < 2 ? 0 : index - 2;
    const std::size_t after = LoopedPath ? (index + 1) % n : std::min(index + 1, _points.size() - 1);
    const WaypointData &a = Waypoints[from], &b = Waypoints[to];
    return {CatmullRom(_points[before], _points[from], _points[to], _points[after], share), Vector3{0},
            Lerp(a.OvertakeZoneLeft, b.OvertakeZoneLeft, share), Lerp(a.OvertakeZoneRight, b.OvertakeZoneRight, share),
            Lerp(a.SpeedLimit, b.SpeedLimit, share)};
}

RoutePoint AIPath::GetRoutePoint(float dist) const {
    RoutePoint point = GetRoutePosition(dist);
    // At the end of an open path both distances clamp to the same spot, so there is no difference
    // left.
    point.Direction = Normalized(GetRoutePosition(dist + 0.1f).Position - point.Position);
    return point;
}

}  // namespace game
