/*
 * Brings the queue of goals in line with what the agent knows now, then tells whether the current
 * goal still deserves its place. The queue is kept between calls, so goals are added, moved or
 * removed as needed.
 */
#include "game/planner/GoalsUtility.h"

namespace game {

GoalSetUpdateResponse GoalsUtility::UpdateGoalsPriority(std::span<const std::shared_ptr<BaseGoal>> goalSet,
                                                        FastPriorityQueue<BaseGoal>& queue,
                                                        const BaseGoal* currentGoal) {
    bool isCurrentPossible = true;
    for (std::size_t i = goalSet.size(); i-- > 0;) {
        BaseGoal& goal = *goalSet[i];
        const bool isQueued = queue.Contains(goal);
        if (!goal.IsPossible()) {
            if (isQueued) queue.Remove(goal);
            if (&goal == currentGoal) isCurrentPossible = false;
        } else if (isQueued) {
            queue.UpdatePriority(goal, goal.PlanningPriority());
        } else {
            queue.Enqueue(goal, goal.PlanningPriority());
        }
    }
    // Being impossible outranks losing priority. If the current goal has priority 2 and another
    // one enters with 1, the other is first and the answer is RunningGoalLosePriority.
    if (!isCurrentPossible) return GoalSetUpdateResponse::RunningGoalUnavailable;
    return IsCurrentGoalLosePriority(queue, currentGoal) ? GoalSetUpdateResponse::RunningGoalLosePriority
                                                         : GoalSetUpdateResponse::Success;
}

}  // namespace game
