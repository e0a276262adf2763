#include "game/planner/search/GoalPlanner.h"

#include <limits>

#include "engine/base/Errors.h"
#include "engine/base/Format.h"
#include "engine/base/Log.h"
#include "engine/loop/Clock.h"
#include "engine/loop/Waits.h"
#include "game/planner/GoalPlannerSettings.h"
#include "game/planner/search/PlanUtility.h"
#include "game/planner/search/SolvedPlanStorage.h"

namespace game {

GoalPlanner::GoalPlanner(const GoalPlannerSettings* settings, int priority, SolvedPlanStorage* plansStorage, Pace pace,
                         const IPrewarmedPlans* prewarmedPlans)
    : _settings(settings),
      _priority(priority),
      _plansStorage(plansStorage),
      _pace(pace),
      _prewarmedPlans(prewarmedPlans),
      _search(settings->MaxNodesToExpand) {}

Task<BaseGoal*> GoalPlanner::Plan(std::shared_ptr<GoalPlanWork> work) {
    IAgent& agent = *work->Agent;
    const WorldState& currentState = agent.Memory().GetWorldState();
    const float startTime = Clock::Time();
    const float currentPlanCost = PlanUtility::GetPlanCost(currentState, work->CurrentPlan);
    const bool hasRunningPlan = work->CurrentPlan != nullptr && !work->CurrentPlan->empty();
    if (_settings->WriteLog && IsLogPossible()) {
        Log::Info("[GOAP] Starting planning calculation for agent: " + agent.ToString());
    }
    _used = 0;
    for (std::size_t i = 0; !work->IsInterrupted && i < agent.SortedGoals().size(); ++i) {
        BaseGoal* goal = agent.SortedGoals()[i];
        if (!PlanUtility::CanSelectGoal(*goal, agent, std::numeric_limits<float>::max(), startTime)) continue;
        if (!hasRunningPlan && _prewarmedPlans != nullptr && _prewarmedPlans->TrySetPlan(*goal, agent)) {
            WriteLogs(currentState, goal, startTime);
            co_return goal;
        }
        if (!hasRunningPlan && _settings->UseCachedPlans) {
            const ActionNode* cached = _plansStorage->TryGetCachedNode(goal->GoalState(), agent);
            if (cached != nullptr &&
                CanOverrideCurrentPlan(work->CurrentPlan, *cached, currentState, currentPlanCost)) {
                goal->SetPlan(cached->CalculatePath());
                WriteLogs(currentState, goal, startTime);
                co_return goal;
            }
        }
        co_await Search(work, &goal->GoalState());
        if (work->IsInterrupted) break;
        const ActionNode* leaf = _search.Leaf();
        if (leaf == nullptr || !leaf->HasPlan()) {
            agent.BlackListedGoals()[goal] = startTime + goal->GetErrorDelay();
            _search.Clear();
            continue;
        }
        work->Reachable = goal;
        const bool isTaken =
            !hasRunningPlan || CanOverrideCurrentPlan(work->CurrentPlan, *leaf, currentState, currentPlanCost);
        if (isTaken) {
            goal->SetPlan(leaf->CalculatePath());
            if (_settings->UseCachedPlans) _plansStorage->AddNewSolution(goal->GoalState(), goal->Plan());
        }
        _search.Clear();
        WriteLogs(currentState, isTaken ? goal : nullptr, startTime);
        co_return isTaken ? goal : nullptr;
    }
    _search.Clear();
    if (!work->IsInterrupted) WriteLogs(currentState, nullptr, startTime);
    co_return nullptr;
}

Task<> GoalPlanner::Search(std::shared_ptr<const GoalPlanWork> work, const WorldState* goalState) {
    _search.Start(*work->Agent, *goalState, *_settings);
    for (;;) {
        const AStar::Piece piece = _search.Advance();
        if (piece == AStar::Piece::Ended) break;
        if (piece == AStar::Piece::Created && _pace == Pace::EveryNode) {
            co_await NextUpdate{};
            if (work->IsInterrupted) co_return;
        }
        if (UsesUpBudget()) {
            co_await NextUpdate{};
            if (work->IsInterrupted) co_return;
        }
    }
    if (_pace == Pace::EveryNode) co_await NextUpdate{};
}

bool GoalPlanner::UsesUpBudget() {
    if (++_used < _settings->MaxIterationsPerFrame) return false;
    _used = 0;
    return true;
}

bool GoalPlanner::CanOverrideCurrentPlan(const ActionPlan* currentPlan, const ActionNode& result,
                                         const WorldState& state, float currentPlanCost) const {
    if (!result.HasPlan()) return false;
    switch (_settings->OverrideCurrentPlan) {
        case SelectPlanBy::Cost:
            return PlanUtility::GetPlanCost(state, &result) <
                   currentPlanCost - _settings->MinimalCostDeltaToOverridePlan;
        case SelectPlanBy::Length:
            return result.CalculatePath().size() < (currentPlan == nullptr ? 0 : currentPlan->size());
    }
    throw ArgumentOutOfRangeError("Plans can't be compared like this");
}

bool GoalPlanner::IsLogPossible() const { return _priority >= _settings->MinimalLogPriority; }

void GoalPlanner::WriteLogs(const WorldState& state, BaseGoal* goal, float startTime) const {
    const float duration = Clock::Time() - startTime;
    const bool isLong = _settings->WriteLongPlanLog && duration >= _settings->LongPlanningDuration;
    if (!IsLogPossible() || (!isLong && !_settings->WriteLog)) return;
    if (goal == nullptr) {
        Log::Warning(Format("[GOAP] Error while calculating plan.({0})sec", duration));
        return;
    }
    Log::Info(Format("[GOAP] Calculated plan for goal '{0}', plan length: {1} ({2})sec", goal->Name(),
                     goal->Plan().size(), duration));
    if (!_settings->WriteFullLog && !isLong) return;
    int index = 0;
    for (const auto& step : goal->Plan()) {
        Log::Info(Format("[GOAP] {0}) {1}", index++,
                         step->Action->ToString({&state, &goal->GoalState(), step->Settings.get()})));
    }
}

}  // namespace game
