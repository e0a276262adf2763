#include "game/planner/search/SolvedPlanStorage.h"

#include <algorithm>

#include "game/planner/IAgent.h"

namespace game {

const SolvedPlanStorage::Solutions* SolvedPlanStorage::Find(const WorldState& goal) const {
    const std::size_t hash = goal.Hash();
    const auto found = std::find_if(_solutions.begin(), _solutions.end(), [&](const Solutions& solutions) {
        return solutions.Hash == hash && *solutions.Goal == goal;
    });
    return found == _solutions.end() ? nullptr : &*found;
}

void SolvedPlanStorage::AddNewSolution(const WorldState& goal, const ActionPlan& plan) {
    PlanSolution solution;
    for (const auto& step : plan) solution.Plan.push_back(step->Action->Kind());
    auto* solutions = const_cast<Solutions*>(Find(goal));
    if (solutions == nullptr) solutions = &_solutions.emplace_back(Solutions{goal.Clone(), goal.Hash(), {}});
    const auto same = std::find_if(solutions->Found.begin(), solutions->Found.end(),
                                   [&](const PlanSolution& other) { return other.Plan == solution.Plan; });
    if (same != solutions->Found.end()) {
        ++same->FoundAmount;
    } else {
        solutions->Found.push_back(std::move(solution));
    }
}

int SolvedPlanStorage::FoundAmount(const WorldState& goal, std::size_t solution) const {
    const Solutions* solutions = Find(goal);
    return solutions == nullptr || solution >= solutions->Found.size() ? 0 : solutions->Found[solution].FoundAmount;
}

int SolvedPlanStorage::Known() const {
    std::size_t count = 0;
    for (const Solutions& solutions : _solutions) count += solutions.Found.size();
    return static_cast<int>(count);
}

const ActionNode* SolvedPlanStorage::TryGetCachedNode(const WorldState& goalState, IAgent& agent) {
    _nodes.clear();
    const Solutions* solutions = Find(goalState);
    if (solutions == nullptr) return nullptr;
    for (const PlanSolution& solution : solutions->Found) {
        if (const ActionNode* leaf = Replay(goalState, agent, solution)) {
            ++_reused;
            return leaf;
        }
        _nodes.clear();
    }
    return nullptr;
}

const ActionNode* SolvedPlanStorage::Replay(const WorldState& goalState, IAgent& agent, const PlanSolution& solution) {
    const auto canDo = [&agent](std::type_index kind) { return agent.GetSimilarAction(kind) != nullptr; };
    if (!std::all_of(solution.Plan.begin(), solution.Plan.end(), canDo)) return nullptr;
    _nodes.push_back(ActionNode::Instantiate(agent, goalState));
    for (auto kind = solution.Plan.rbegin(); kind != solution.Plan.rend(); ++kind) {
        const ActionNode& current = *_nodes.back();
        if (current.IsGoal()) return &current;
        PooledNode child = current.Expand(*agent.GetSimilarAction(*kind));
        if (child == nullptr) return nullptr;
        _nodes.push_back(std::move(child));
        if (_nodes.back()->IsGoal()) return _nodes.back().get();
    }
    return nullptr;
}

}  // namespace game
