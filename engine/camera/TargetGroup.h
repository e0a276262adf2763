#pragma once
#include <vector>

#include "engine/base/Ref.h"
#include "engine/base/Type.h"
#include "engine/scene/Component.h"

namespace engine {

/// Several targets as one: its transform is at their weighted middle. A camera framing it keeps all of them in view.
class TargetGroup : public Component {
public:
    struct Member {
        Ref<Transform> Target;
        float Weight = 1;  // members with 0 or less are left out
        float Radius = 1;  // m
        DESCRIBED(Member)
    };
    std::vector<Member> Targets;

    /// Moves to the middle and returns how far the farthest member reaches from it.
    float Gather();

private:
    DESCRIBED(TargetGroup)
};

}  // namespace engine
