#pragma once
#include <typeindex>
#include <vector>

#include "game/planner/search/ActionNode.h"

namespace game {

/// Remembers which sequences of actions have led to a goal before. It only grows.
class SolvedPlanStorage {
public:
    /// Plans with the same actions count as the same.
    void AddNewSolution(const WorldState& goal, const ActionPlan& plan);
    /// Repeats a known plan with this agent's own actions. The result is valid until the next call; nullptr: none of
    /// the plans works now.
    const ActionNode* TryGetCachedNode(const WorldState& goalState, IAgent& agent);
    int FoundAmount(const WorldState& goal, std::size_t solution) const;
    int Known() const;                      // plans, for all goals
    int Reused() const { return _reused; }  // how often a known plan worked again

private:
    struct PlanSolution {
        std::vector<std::type_index> Plan;
        int FoundAmount = 1;
    };
    struct Solutions {
        PooledState Goal;
        std::size_t Hash;
        std::vector<PlanSolution> Found;
    };
    const Solutions* Find(const WorldState& goal) const;
    const ActionNode* Replay(const WorldState& goalState, IAgent& agent, const PlanSolution& solution);

    std::vector<Solutions> _solutions;
    std::vector<PooledNode> _nodes;  // from the latest replay
    int _reused = 0;
};

}  // namespace game
