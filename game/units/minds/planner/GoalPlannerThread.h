#pragma once
#include <deque>
#include <memory>

#include "engine/base/Owned.h"
#include "engine/base/Recycled.h"
#include "game/planner/search/GoalPlanner.h"

namespace game {

using GoalPlanQueue = std::deque<std::shared_ptr<GoalPlanWork>, RecyclingAllocator<std::shared_ptr<GoalPlanWork>>>;

/// Serves one queue, one request at a time. Despite its name it isn't a system thread: it runs on the main one.
class GoalPlannerThread final : public Lifetime {
public:
    /// The planners of one queue start in successive frames.
    GoalPlannerThread(int id, int priority, const GoalPlannerSettings* settings, std::shared_ptr<GoalPlanQueue> queue,
                      SolvedPlanStorage* plansStorage, GoalPlanner::Pace pace, const IPrewarmedPlans* prewarmedPlans);
    void Start() { PlanAsync().Forget(); }

private:
    Task<> PlanAsync();
    Task<> Answer(std::shared_ptr<GoalPlanWork> work);

    int _id;
    int _priority;
    const GoalPlannerSettings* _settings;
    std::shared_ptr<GoalPlanQueue> _currentQueue;
    Owned<GoalPlanner> _planner;
};

}  // namespace game
