#include "game/city/traffic/roads/CrossingWay.h"

#include <algorithm>

#include "engine/base/Geometry.h"
#include "game/city/traffic/roads/Intersection.h"

namespace game {

void CrossingWay::Follow(const LaneConnection& connection) {
    for (std::size_t i = 0; i < Count; ++i) {
        _points[i] = connection.GetPositionOnConnection(static_cast<float>(i) / (Count - 1));
        _distances[i] = i == 0 ? 0 : _distances[i - 1] + Distance(_points[i - 1], _points[i]);
    }
}

Vector3 CrossingWay::PointAt(float metres) const {
    if (metres <= 0) return _points[0] + Normalized(_points[1] - _points[0]) * metres;
    if (metres >= Length())
        return _points.back() + Normalized(_points.back() - _points[Count - 2]) * (metres - Length());
    const auto next = static_cast<std::size_t>(std::ranges::upper_bound(_distances, metres) - _distances.begin());
    const float piece = _distances[next] - _distances[next - 1];
    return Lerp(_points[next - 1], _points[next], (metres - _distances[next - 1]) / piece);
}

float CrossingWay::DistanceAt(Vector3 place) const {
    float best = 1e30f, distance = 0;
    for (std::size_t i = 1; i < Count; ++i) {
        const Vector3 nearest = ClosestPointOnSegment(place, _points[i - 1], _points[i]);
        const float away = SquaredLength(nearest - place);
        if (away >= best) continue;
        best = away;
        distance = _distances[i - 1] + Distance(_points[i - 1], nearest);
    }
    return distance;
}

}  // namespace game
