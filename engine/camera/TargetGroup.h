#pragma once
#include <vector>

#include "engine/base/Ref.h"
#include "engine/base/Type.h"
#include "engine/scene/Component.h"

namespace engine {

/// Several targets as one: its transform stands in their weighted middle. A camera that frames it keeps all in view.
class TargetGroup : public Component {
public:
    struct Member {
        Ref<Transform> Target;
        float Weight = 1;  // one of 0 or less is left out
        float Radius = 1;  // m
        DESCRIBED(Member)
    };
    std::vector<Member> Targets;

    /// Moves to the middle, and tells how far the farthest of them reaches from it.
    float Gather();

private:
    DESCRIBED(TargetGroup)
};

}  // namespace engine
