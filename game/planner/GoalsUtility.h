#pragma once
#include <memory>
#include <span>

#include "game/planner/BaseGoal.h"

namespace game {

enum class GoalSetUpdateResponse { Success, RunningGoalUnavailable, RunningGoalLosePriority };

struct GoalsUtility {
    /// Queues the goals that are possible now by their urgency, and tells what became of the one that is pursued.
    static GoalSetUpdateResponse UpdateGoalsPriority(std::span<const std::shared_ptr<BaseGoal>> goalSet,
                                                     FastPriorityQueue<BaseGoal>& queue, const BaseGoal* currentGoal);
    static bool IsCurrentGoalLosePriority(const FastPriorityQueue<BaseGoal>& queue, const BaseGoal* currentGoal) {
        return currentGoal != nullptr && queue.Count() > 0 && queue.First() != currentGoal;
    }
};

}  // namespace game
