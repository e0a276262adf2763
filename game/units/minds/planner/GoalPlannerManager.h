#pragma once
#include <memory>
#include <vector>

#include "engine/base/Owned.h"
#include "engine/container/EntryPoints.h"
#include "engine/container/Implements.h"
#include "game/common/INeedInitialize.h"
#include "game/planner/search/GoalPlanner.h"
#include "game/planner/search/SolvedPlanStorage.h"

namespace game {

class GoalPlannerThread;
struct GoalPlannerManagerSettings;

/// Hands out plans. A request joins the queue for its priority; each queue has its own planners. All of them run on the
/// main thread.
class GoalPlannerManager final : public Implements<INeedInitialize, IDisposable> {
public:
    explicit GoalPlannerManager(GoalPlannerManagerSettings* settings);
    ~GoalPlannerManager();
    void Initialize() override;
    void Dispose() override;

    /// Throws if there is no queue for that priority.
    static std::shared_ptr<GoalPlanWork> Plan(int priority, GoalPlanWork work);
    static int Waiting();  // in all queues
    const SolvedPlanStorage& SolvedPlans() const { return _plansStorage; }

private:
    GoalPlannerManagerSettings* _goapSettings;
    SolvedPlanStorage _plansStorage;
    std::unique_ptr<IPrewarmedPlans> _prewarmedPlans;
    std::vector<Owned<GoalPlannerThread>> _planners;
};

}  // namespace game
