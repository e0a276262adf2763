#pragma once
#include <optional>
#include <vector>

#include "engine/base/Ref.h"
#include "engine/base/Type.h"
#include "engine/base/Vector.h"
#include "engine/scene/Component.h"

namespace game {
using namespace engine;

class INavigationWaypointStorage;

/// A corner in the city's network of routes. A link is only two-way if both waypoints list each other.
class NavigationWaypoint : public Component {
public:
    std::vector<Ref<NavigationWaypoint>> neighbours;

    Vector2 Position() const;  // x and z of the world; never changes

private:
    mutable std::optional<Vector2> _position;

    DESCRIBED(NavigationWaypoint)
};

/// All of a scene's waypoints.
class NavigationWaypointRepository : public Component {
public:
    std::vector<Ref<NavigationWaypoint>> waypoints;

    void Construct(INavigationWaypointStorage* storage);

    DESCRIBED(NavigationWaypointRepository)
};

}  // namespace game
