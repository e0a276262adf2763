#pragma once
#include <typeindex>
#include <vector>

#include "game/planner/search/ActionNode.h"

namespace game {

/// Remembers which actions have led to a goal before, and in what order. It only grows.
class SolvedPlanStorage {
public:
    /// A plan of the same actions counts as the same.
    void AddNewSolution(const WorldState& goal, const ActionPlan& plan);
    /// Does a known plan again with this agent's own actions. What it gives holds until the next call; nullptr: none
    /// of them works now.
    const ActionNode* TryGetCachedNode(const WorldState& goalState, IAgent& agent);
    int FoundAmount(const WorldState& goal, std::size_t solution) const;
    int Known() const;                      // plans, for all goals
    int Reused() const { return _reused; }  // how often one of them worked again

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
    std::vector<PooledNode> _nodes;  // of the last replay
    int _reused = 0;
};

}  // namespace game
