#pragma once
#include <memory>

#include "game/activities/objectives/MissionObjectives.h"

namespace game {

/// A stage's goal, with a counter below it.
class CountedGoal {
public:
    CountedGoal(const LocalizationId& goal, const LocalizationId& counter, int total);
    std::shared_ptr<IMissionObjective> Objective() const { return _objective; }
    int Done() const { return _done; }
    int Total() const { return _total; }
    bool IsReached() const { return _done == _total; }
    float Share() const;  // the completed share, 0 to 1
    void SetDone(int done);
    /// Only updates the display, not what counts as done.
    void ShowDone(int done);

private:
    std::shared_ptr<DynamicSubtaskMessageObjective> _counter;
    std::shared_ptr<StaticMessageObjective> _objective;
    int _done = 0, _shown = 0, _total;
};

}  // namespace game
