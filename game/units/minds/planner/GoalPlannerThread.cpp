#include "game/units/minds/planner/GoalPlannerThread.h"

#include "engine/base/Format.h"
#include "engine/base/Log.h"
#include "engine/base/Owned.h"
#include "engine/loop/Clock.h"
#include "engine/loop/Waits.h"
#include "game/planner/GoalPlannerSettings.h"
#include "game/planner/IAgent.h"

namespace game {

GoalPlannerThread::GoalPlannerThread(int id, int priority, const GoalPlannerSettings* settings,
                                     std::shared_ptr<GoalPlanQueue> queue, SolvedPlanStorage* plansStorage,
                                     GoalPlanner::Pace pace, const IPrewarmedPlans* prewarmedPlans)
    : _id(id),
      _priority(priority),
      _settings(settings),
      _currentQueue(std::move(queue)),
      _planner(MakeOwned<GoalPlanner>(settings, priority, plansStorage, pace, prewarmedPlans)) {}

Task<> GoalPlannerThread::PlanAsync() {
    for (int i = 0; i < _id; ++i) co_await NextUpdate{};
    for (;;) {
        while (_currentQueue->empty()) {
            for (int i = 0; i < 3; ++i) co_await NextUpdate{};
        }
        std::shared_ptr<GoalPlanWork> work = std::move(_currentQueue->front());
        _currentQueue->pop_front();
        if (_settings->WriteLog && _planner->IsLogPossible()) {
            Log::Info(Format("[GOAP] Planning queue with priority: {0}, Id({1}) Has length: {2}", _priority, _id,
                             _currentQueue->size()));
        }
        co_await Answer(std::move(work));
    }
}

Task<> GoalPlannerThread::Answer(std::shared_ptr<GoalPlanWork> work) {
    const float startTime = Clock::Time();
    BaseGoal* goal = nullptr;
    try {
        if (!work->IsInterrupted) goal = co_await _planner->Plan(work);
    } catch (const OperationCancelledError&) {
        throw;
    } catch (...) {  // an action failed; the others must still get their plans
        _planner->Clear();
        Log::Exception(std::current_exception(), "An agent's plan");
    }
    work->Callback(*work, goal);
    const float duration = Clock::Time() - startTime;
    if (!_settings->WritePlanningDurationLog || duration < _settings->LongPlanningDuration ||
        !_planner->IsLogPossible() || work->IsInterrupted) {
        co_return;
    }
    Log::Info(Format("[GOAP] Planning duration: {0} Agent: {1} Priority:{2} Id({3})", duration, work->Agent->ToString(),
                     _priority, _id));
}

}  // namespace game
