#pragma once
#include <string>
#include <vector>

#include "engine/navigation/Navigation.h"

namespace game {
using namespace engine;

/// Kinds of walkers and the ground that each may use.
struct NavMeshUtility {
    static int HumanoidTypeId();
    static int NavigationTypeId();
    static NavigationFilter HumanoidQueryFilter();
    static NavigationFilter WalkableQueryFilter();
    static NavigationFilter WalkableAndRoadQueryFilter();
    static NavigationFilter NavigationQueryFilter();
    static int GetAgentTypeID(const std::string& agentName);  // an error if there is none
    /// The nearest place. If that is at an edge, such as a kerb, one step further in, where nobody is in the way of
    /// cars.
    static bool NearestInside(Vector3 wanted, float reach, NavigationFilter filter, Vector3& hit);
    /// Drops corners that can be skipped by walking straight on.
    static std::vector<Vector3> GetSimplifiedPath(const std::vector<Vector3>& path, NavigationFilter filter);
};

}  // namespace game
