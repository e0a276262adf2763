#include "game/activities/missions/stages/parts/CountedGoal.h"

#include <algorithm>

#include "engine/base/Owned.h"

namespace game {
namespace {

std::vector<std::string> Parameters(int done, int total) { return {std::to_string(done), std::to_string(total)}; }

}  // namespace

CountedGoal::CountedGoal(const LocalizationId& goal, const LocalizationId& counter, int total)
    : _counter(MakeShared<DynamicSubtaskMessageObjective>(counter, Parameters(0, total))),
      _objective(MakeShared<StaticMessageObjective>(goal, StaticMessageObjective::SubTaskList{_counter})),
      _total(total) {
    _counter->SetVisibility(true);
    _objective->SetVisibility(true);
}

float CountedGoal::Share() const { return static_cast<float>(_done) / static_cast<float>(std::max(1, _total)); }

void CountedGoal::SetDone(int done) {
    _done = done;
    ShowDone(done);
}

void CountedGoal::ShowDone(int done) {
    _shown = std::max(_shown, done);
    _counter->SetParameters(Parameters(_shown, _total));
}

}  // namespace game
