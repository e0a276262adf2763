#pragma once
#include <vector>

#include "engine/base/Owned.h"
#include "engine/base/Vector.h"

namespace game {
using namespace engine;

class INavigationController;
class NavigationPathBuilder;
struct NavigationPath;

/// A path for a car along the middle of the streets. Points are x and z of the world.
class CarAIWaypointsPath {
public:
    explicit CarAIWaypointsPath(INavigationController& navigationController);
    ~CarAIWaypointsPath();

    void CalculatePath(Vector2 startPosition, Vector2 endPosition);  // not during a calculation
    bool IsCalculating() const;
    /// Replaces the previous path with the newly calculated one: true, once.
    bool TryTakePath();
    void ClearPath();

    int WaypointsCount() const { return static_cast<int>(_path.size()); }
    float PathDistance() const { return _pathDistance; }  // m, total
    Vector2 GetPointOnPath(int waypointIndex) const { return _path[static_cast<std::size_t>(waypointIndex)]; }
    Vector2 GetPointOnPath(float distance) const;  // beyond the end: the end
    Vector2 GetDistanceNearestPointOnPath(float& distance, Vector2 point) const;

private:
    Owned<NavigationPathBuilder> _navigationPathBuilderA, _navigationPathBuilderB;
    Vector2 _start{0}, _end{0};
    bool _isAwaited = false;
    std::vector<Vector2> _path;
    std::vector<float> _pathDistances;  // of each point from the previous one
    float _pathDistance = 0;
};

}  // namespace game
