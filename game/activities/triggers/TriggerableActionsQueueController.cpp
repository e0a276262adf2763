/*
 * Keeps a list of factories for each trigger type and, when triggered, makes the actions, sorts
 * them and runs each after the previous one has finished. An exception is logged and drops the
 * rest of that run, but the caller's task still completes.
 */
#include "game/activities/triggers/TriggerableActionsQueueController.h"

#include <algorithm>

#include "game/common/Binding.h"
#include "game/common/log/DevLogs.h"

namespace game {

BINDING(TriggerableActionsQueueController) {
    builder.Bind<ITriggerableActionsQueueController, TriggerableActionsQueueController>();
}

void TriggerableActionsQueueController::RegisterAction(TriggerableActionTriggerType triggerType, MakeAction make) {
    _actions[triggerType].push_back(std::move(make));
}
void TriggerableActionsQueueController::ClearActions(TriggerableActionTriggerType triggerType) {
    // Find doesn't need an entry to exist, so clearing a type that was never registered does
    // nothing.
    if (auto* actions = _actions.Find(triggerType)) actions->clear();
}

Task<> TriggerableActionsQueueController::Trigger(TriggerableActionTriggerType triggerType) {
    try {
        // The whole row is made before the first action runs, so actions registered or cleared
        // meanwhile affect only later triggers.
        const Row row = MakeRow(triggerType);
        for (std::size_t i = 0; i < row.size(); ++i) co_await row[i]->Trigger();
    } catch (...) {
        DevLogs::LogException(std::current_exception());
    }
}

TriggerableActionsQueueController::Row TriggerableActionsQueueController::MakeRow(
    TriggerableActionTriggerType triggerType) {
    Row row;
    if (const auto* actions = _actions.Find(triggerType)) {
        for (const MakeAction& make : *actions) row.push_back(make(*_objectResolver));
    }
    // Highest priority first; the stable sort keeps equal ones in order of registration.
    // Priorities 0, 9, 0 become 9 and then the two zeros as registered.
    std::stable_sort(row.begin(), row.end(),
                     [](const auto& one, const auto& other) { return one->Priority() > other->Priority(); });
    return row;
}

}  // namespace game
