#include "game/city/traffic/driving/CarAIWaypointsPath.h"

#include <algorithm>

#include "engine/base/Geometry.h"
#include "engine/base/Math.h"
#include "game/world/navigation/INavigationController.h"
#include "game/world/navigation/NavigationPathBuilder.h"

namespace game {
namespace {

// Squared lengths: of two paths, the one with shorter streets is used.
float MeasureOf(const std::vector<NavigationWaypointNode>& nodes) {
    float measure = 0;
    for (std::size_t i = 1; i < nodes.size(); ++i) measure += SquaredLength(nodes[i].Position - nodes[i - 1].Position);
    return measure;
}

}  // namespace

CarAIWaypointsPath::CarAIWaypointsPath(INavigationController& navigationController)
    : _navigationPathBuilderA(navigationController.CreateNavigationPathBuilder(true)),
      _navigationPathBuilderB(navigationController.CreateNavigationPathBuilder(false)) {}
CarAIWaypointsPath::~CarAIWaypointsPath() = default;

bool CarAIWaypointsPath::IsCalculating() const {
    return _navigationPathBuilderA->UpdateTaskIsPending() || _navigationPathBuilderB->UpdateTaskIsPending();
}

void CarAIWaypointsPath::CalculatePath(Vector2 startPosition, Vector2 endPosition) {
    if (IsCalculating()) return;
    _start = startPosition;
    _end = endPosition;
    _isAwaited = true;
    _navigationPathBuilderA->UpdatePath(startPosition, endPosition);
    _navigationPathBuilderB->UpdatePath(startPosition, endPosition);
}

bool CarAIWaypointsPath::TryTakePath() {
    if (!_isAwaited || IsCalculating()) return false;
    _isAwaited = false;
    ClearPath();
    std::vector<NavigationWaypointNode> a = _navigationPathBuilderA->TryGetPath().value_or(NavigationPath{}).Path;
    std::vector<NavigationWaypointNode> b = _navigationPathBuilderB->TryGetPath().value_or(NavigationPath{}).Path;
    const bool isA = b.empty() || (!a.empty() && MeasureOf(a) < MeasureOf(b));
    for (const NavigationWaypointNode& node : isA ? a : b) _path.push_back(node.Position);
    // A target between two waypoints isn't driven past.
    if (_path.size() > 1) {
        const Vector2 last = _path.back(), before = _path[_path.size() - 2], way = last - before;
        const float share = Dot(_end - before, way) / std::max(SquaredLength(way), 0.001f);
        if (share > 0 && share < 1) _path.back() = before + way * share;
    }
    if (_path.empty()) _path.push_back(_start);
    _path.push_back(_end);
    _pathDistances.push_back(0);
    for (std::size_t i = 1; i < _path.size(); ++i) {
        _pathDistances.push_back(Length(_path[i] - _path[i - 1]));
        _pathDistance += _pathDistances.back();
    }
    return true;
}

void CarAIWaypointsPath::ClearPath() {
    _path.clear();
    _pathDistances.clear();
    _pathDistance = 0;
}

Vector2 CarAIWaypointsPath::GetPointOnPath(float distance) const {
    if (_path.empty()) return Vector2{0};
    float start = 0;
    for (std::size_t i = 1; i < _path.size(); ++i) {
        const float length = _pathDistances[i];
        if (distance <= start + length)
            return Lerp(_path[i - 1], _path[i], length > 0 ? (distance - start) / length : 0);
        start += length;
    }
    return _path.back();
}

Vector2 CarAIWaypointsPath::GetDistanceNearestPointOnPath(float& distance, Vector2 point) const {
    distance = 0;
    if (_path.empty()) return Vector2{0};
    Vector2 nearest = _path.front();
    float best = SquaredLength(point - nearest), start = 0;
    for (std::size_t i = 1; i < _path.size(); ++i) {
        const Vector2 segment = _path[i] - _path[i - 1];
        const float squaredLength = SquaredLength(segment);
        if (squaredLength <= 0) continue;
        const float share = Dot(point - _path[i - 1], segment) / squaredLength;
        const Vector2 projection = _path[i - 1] + segment * share;
        if (share >= 0 && share <= 1 && SquaredLength(point - projection) < best) {
            best = SquaredLength(point - projection);
            nearest = projection;
            distance = start + share * _pathDistances[i];
        }
        start += _pathDistances[i];
    }
    return nearest;
}

}  // namespace game
