#pragma once
#include <memory>
#include <span>

#include "engine/base/Delegate.h"
#include "engine/base/Lifetime.h"
#include "engine/loop/Task.h"
#include "game/planner/search/AStar.h"

namespace game {
using namespace engine;

class BaseGoal;
class SolvedPlanStorage;
struct GoalPlannerSettings;

/// One agent's request for a plan. It gets exactly one answer, unless the planner is stopped.
struct GoalPlanWork {
    IAgent* Agent = nullptr;
    const ActionPlan* CurrentPlan = nullptr;                  // what the agent is doing now; may be null or empty
    Delegate<void(const GoalPlanWork&, BaseGoal*)> Callback;  // the goal that has a new plan, or nullptr
    /// The agent sets this if it no longer wants the answer, or before it, its goals or its actions are destroyed.
    /// After that, the planner doesn't touch them.
    bool IsInterrupted = false;
    BaseGoal* Reachable = nullptr;  // found by the planner: the most urgent goal with any plan, however costly
};

/// Ready-made plans, tried before any search.
class IPrewarmedPlans {
public:
    virtual ~IPrewarmedPlans() = default;
    virtual bool TrySetPlan(BaseGoal& goal, IAgent& agent) const = 0;
};

/// Finds the most urgent goal that can be reached and a plan for it, over many frames.
class GoalPlanner : public Lifetime {
public:
    enum class Pace {
        EveryNode,  // waits a frame after each new node, and whenever the budget is used up
        Budget,     // only when the budget is used up
    };
    GoalPlanner(const GoalPlannerSettings* settings, int priority, SolvedPlanStorage* plansStorage, Pace pace,
                const IPrewarmedPlans* prewarmedPlans);

    /// Returns the goal that got a plan. A busy agent only gets a new plan if it is cheaper by a margin. Goals that
    /// can't be reached are blacklisted for a while.
    Task<BaseGoal*> Plan(std::shared_ptr<GoalPlanWork> work);
    void Clear() { _search.Clear(); }

    bool IsLogPossible() const;

private:
    Task<> Search(std::shared_ptr<const GoalPlanWork> work, const WorldState* goalState);
    bool UsesUpBudget();
    bool CanOverrideCurrentPlan(const ActionPlan* currentPlan, const ActionNode& result, const WorldState& state,
                                float currentPlanCost) const;
    void WriteLogs(const WorldState& state, BaseGoal* goal, float startTime) const;

    const GoalPlannerSettings* _settings;
    int _priority;
    SolvedPlanStorage* _plansStorage;
    Pace _pace;
    const IPrewarmedPlans* _prewarmedPlans;
    AStar _search;
    int _used = 0;  // of this frame's budget
};

}  // namespace game
