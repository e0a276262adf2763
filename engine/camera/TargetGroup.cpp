#include "engine/camera/TargetGroup.h"

#include <algorithm>
#include <glm/geometric.hpp>

#include "engine/scene/Transform.h"

namespace engine {

DESCRIBE(TargetGroup::Member, Target, Weight, Radius)
DESCRIBE(TargetGroup, Targets)

float TargetGroup::Gather() {
    Vector3 sum{0};
    float weight = 0;
    for (const Member& member : Targets) {
        if (!member.Target || member.Weight <= 0) continue;
        sum += member.Target->Position() * member.Weight;
        weight += member.Weight;
    }
    if (weight <= 0) return 0;
    const Vector3 middle = sum / weight;
    GetTransform().SetPosition(middle);
    float reach = 0;
    for (const Member& member : Targets) {
        if (!member.Target || member.Weight <= 0) continue;
        reach = std::max(reach, glm::length(member.Target->Position() - middle) + member.Radius);
    }
    return reach;
}

}  // namespace engine
