#pragma once
#include <memory>
#include <span>

#include "game/planner/BaseGoal.h"

namespace game {

enum class GoalSetUpdateResponse { Success, RunningGoalUnavailable, RunningGoalLosePriority };

struct GoalsUtility {
    /// Queues the goals that are possible now by urgency, and reports what became of the current one.
    static GoalSetUpdateResponse UpdateGoalsPriority(std::span<const std::shared_ptr<BaseGoal>> goalSet,
                                                     FastPriorityQueue<BaseGoal>& queue, const BaseGoal* currentGoal);
    static bool IsCurrentGoalLosePriority(const FastPriorityQueue<BaseGoal>& queue, const BaseGoal* currentGoal) {
        return currentGoal != nullptr && queue.Count() > 0 && queue.First() != currentGoal;
    }
};

}  // namespace game
