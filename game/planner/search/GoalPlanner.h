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

/// One agent's wish for a plan. It is answered exactly once, unless the planner is stopped.
struct GoalPlanWork {
    IAgent* Agent = nullptr;
    const ActionPlan* CurrentPlan = nullptr;                  // what it does now; may be none, or empty
    Delegate<void(const GoalPlanWork&, BaseGoal*)> Callback;  // the goal that has a new plan, or nullptr
    /// Set by the asker when the answer is no longer wanted, or when the agent, its goals or its actions go: from then
    /// on the planner doesn't touch them.
    bool IsInterrupted = false;
};

/// Ready-made plans, tried before anything is searched.
class IPrewarmedPlans {
public:
    virtual ~IPrewarmedPlans() = default;
    virtual bool TrySetPlan(BaseGoal& goal, IAgent& agent) const = 0;
};

/// Looks for the most urgent goal that can be reached, and for the way to it, over many frames.
class GoalPlanner : public Lifetime {
public:
    enum class Pace {
        EveryNode,  // a frame for each node that is made, and one for each budget that is used up
        Budget,     // only the latter
    };
    GoalPlanner(const GoalPlannerSettings* settings, int priority, SolvedPlanStorage* plansStorage, Pace pace,
                const IPrewarmedPlans* prewarmedPlans);

    /// The goal that got a plan. One that does something already gets another plan only when that is cheaper by a
    /// margin. Goals that can't be reached are blacklisted for a while.
    Task<BaseGoal*> Plan(std::shared_ptr<const GoalPlanWork> work);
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
