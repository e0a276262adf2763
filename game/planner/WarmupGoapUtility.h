#pragma once
#include <algorithm>

#include "game/planner/search/ActionNode.h"

namespace game {

/// Fills the planner's pools, so that planning needn't allocate memory during play.
struct WarmupGoapUtility {
    static void Warmup() {
        WorldState::Warmup(std::max(0, 1400 - WorldState::Pooled()));
        ActionNode::Warmup(std::max(0, 160 - ActionNode::Pooled()));
    }
};

}  // namespace game
