/*
 * Gives waypoints their place on the ground and hands a scene's waypoints to the storage.
 */
#include "game/world/navigation/NavigationWaypoint.h"

#include "engine/base/Geometry.h"
#include "engine/scene/Transform.h"
#include "game/world/navigation/NavigationWaypointStorage.h"

namespace game {

DESCRIBE(NavigationWaypoint, neighbours)
DESCRIBE(NavigationWaypointRepository, waypoints)

Vector2 NavigationWaypoint::Position() const {
    // Read from the transform once, at the first call; moving the object later has no effect.
    if (!_position) {
        const Vector3 at = GetTransform().Position();
        _position = OnGround(at);
    }
    return *_position;
}

void NavigationWaypointRepository::Construct(INavigationWaypointStorage* storage) {
    std::vector<NavigationWaypoint*> list;
    // Empty references are dropped, because the storage dereferences each pointer it gets.
    for (const Ref<NavigationWaypoint>& waypoint : waypoints)
        if (waypoint) list.push_back(waypoint.Get());
    storage->SetNavigationWaypoints(list);
}

}  // namespace game
