#include "game/units/minds/planner/GoalPlannerManager.h"

#include "engine/base/Format.h"
#include "engine/base/OrderedMap.h"
#include "engine/base/Owned.h"
#include "engine/base/Recycled.h"
#include "game/common/Binding.h"
#include "game/common/log/DevLogs.h"
#include "game/planner/IAgent.h"
#include "game/units/minds/configurations/BaseActionConfig.h"
#include "game/units/minds/configurations/BaseGoalConfig.h"
#include "game/units/minds/planner/GoalPlannerManagerSettings.h"
#include "game/units/minds/planner/GoalPlannerThread.h"

namespace game {

BINDING(GoalPlannerManager) { builder.BindInterfacesAndSelfTo<GoalPlannerManager>(); }

namespace {

OrderedMap<int, std::shared_ptr<GoalPlanQueue>> s_worksQueue;  // by priority

class PrewarmedPlans final : public IPrewarmedPlans {
public:
    explicit PrewarmedPlans(const PrewarmPlanConfig* config) : _config(config) {}

    bool TrySetPlan(BaseGoal& goal, IAgent& agent) const override {
        for (const auto& [wanted, plans] : _config->GoalToPlanSet.Items()) {
            if (wanted->Goal().MissingDifference(goal.GoalState(), WorldState::All) != 0) continue;
            for (const PlanConfig& plan : plans.PlanSet) {
                if (TrySetPlan(goal, agent, plan)) return true;
            }
            return false;
        }
        return false;
    }

private:
    static bool TrySetPlan(BaseGoal& goal, IAgent& agent, const PlanConfig& plan) {
        std::vector<PooledNode> chain;
        chain.push_back(ActionNode::Instantiate(agent, goal.GoalState()));
        if (chain.back()->IsGoal()) return false;  // already reached: it would be repeated forever
        for (auto config = plan.ActionSequence.rbegin(); config != plan.ActionSequence.rend(); ++config) {
            const BaseActionConfig& wanted = **config;
            IAction* action = agent.GetActionFromConfigType(typeid(wanted));
            if (action == nullptr) return false;
            if (PooledNode child = chain.back()->Expand(*action)) chain.push_back(std::move(child));
            if (chain.back()->IsGoal()) break;
        }
        if (!chain.back()->IsGoal() || !chain.back()->HasPlan()) return false;
        goal.SetPlan(chain.back()->CalculatePath());
        return true;
    }

    const PrewarmPlanConfig* _config;
};

}  // namespace

GoalPlannerManager::GoalPlannerManager(GoalPlannerManagerSettings* settings) : _goapSettings(settings) {}
GoalPlannerManager::~GoalPlannerManager() = default;

void GoalPlannerManager::Initialize() {
    s_worksQueue.Clear();
    const bool isAsync = _goapSettings->UseAsyncPlanner;
    const GoalPlannerSettings& settings = isAsync ? _goapSettings->AsyncPlanner : _goapSettings->Planner;
    if (isAsync && _goapSettings->PrewarmPlanConfig.UsePrewarmedPlans()) {
        _prewarmedPlans = std::make_unique<PrewarmedPlans>(&_goapSettings->PrewarmPlanConfig);
    }
    for (const GOAPThredPriorityConfig& config : _goapSettings->PriorityConfig) {
        if (s_worksQueue.Contains(config.Priority)) {
            _planners.clear();
            throw ArgumentError(Format("Two planner queues have the priority {0}", config.Priority));
        }
        auto queue = s_worksQueue[config.Priority] = std::make_shared<GoalPlanQueue>();
        for (int id = 0; id < config.ParallelThreadsAmount; ++id) {
            _planners.push_back(MakeOwned<GoalPlannerThread>(
                id, config.Priority, &settings, queue, &_plansStorage,
                isAsync ? GoalPlanner::Pace::EveryNode : GoalPlanner::Pace::Budget, _prewarmedPlans.get()));
        }
    }
    if (auto info = DevLogs::Info(); info && _goapSettings->Planner.WriteLog) {
        info.Log("[PlannerManager] Running in single-thread mode.");
    }
    for (const auto& planner : _planners) planner->Start();
}

void GoalPlannerManager::Dispose() {
    _planners.clear();
    s_worksQueue.Clear();
}

std::shared_ptr<GoalPlanWork> GoalPlannerManager::Plan(int priority, GoalPlanWork work) {
    const std::shared_ptr<GoalPlanQueue>* queue = s_worksQueue.Find(priority);
    if (queue == nullptr) {
        throw NotImplementedError(Format("GOAP work queue with priority {0} not supported", priority));
    }
    return (*queue)->emplace_back(
        std::allocate_shared<GoalPlanWork>(RecyclingAllocator<GoalPlanWork>(), std::move(work)));
}

int GoalPlannerManager::Waiting() {
    std::size_t count = 0;
    for (const auto& [priority, queue] : s_worksQueue.Items()) count += queue->size();
    return static_cast<int>(count);
}

}  // namespace game
