#include "game/common/NavMeshUtility.h"

#include "engine/base/Errors.h"
#include "engine/base/Geometry.h"

namespace game {

int NavMeshUtility::HumanoidTypeId() {
    static const int id = GetAgentTypeID("Humanoid");
    return id;
}
int NavMeshUtility::NavigationTypeId() {
    static const int id = GetAgentTypeID("Navigation");
    return id;
}
NavigationFilter NavMeshUtility::HumanoidQueryFilter() { return {HumanoidTypeId()}; }
NavigationFilter NavMeshUtility::WalkableQueryFilter() { return {HumanoidTypeId(), Navigation::Area("Walkable")}; }
NavigationFilter NavMeshUtility::WalkableAndRoadQueryFilter() {
    return {HumanoidTypeId(), Navigation::Area("Walkable") | Navigation::Area("Road")};
}
NavigationFilter NavMeshUtility::NavigationQueryFilter() { return {NavigationTypeId()}; }

int NavMeshUtility::GetAgentTypeID(const std::string& agentName) {
    int id = Navigation::Agent(agentName);
    if (id < 0) throw NotImplementedError("There is no navmesh agent with name " + agentName);
    return id;
}

bool NavMeshUtility::NearestInside(Vector3 wanted, float reach, NavigationFilter filter, Vector3& hit) {
    constexpr float FromEdge = 1.6f, OnEdge = 0.1f;  // m
    if (!Navigation::Nearest(wanted, reach, filter, hit)) return false;
    const Vector3 over = Flat(hit - wanted);
    Vector3 inside{0};
    if (Length(over) > OnEdge && Navigation::Nearest(hit + Normalized(over) * FromEdge, FromEdge / 2, filter, inside)) {
        hit = inside;
    }
    return true;
}

std::vector<Vector3> NavMeshUtility::GetSimplifiedPath(const std::vector<Vector3>& path, NavigationFilter filter) {
    if (path.size() < 2) return path;
    std::vector<Vector3> result{path.front()};
    for (std::size_t i = 1; i + 1 < path.size(); ++i) {
        if (Navigation::IsBlocked(result.back(), path[i + 1], filter)) result.push_back(path[i]);
    }
    result.push_back(path.back());
    return result;
}

}  // namespace game
