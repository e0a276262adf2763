#pragma once
#include <vector>

#include "engine/base/OrderedMap.h"
#include "engine/container/Implements.h"
#include "game/activities/triggers/ITriggerableActionsQueueController.h"

namespace game {

class TriggerableActionsQueueController final : public Implements<ITriggerableActionsQueueController> {
public:
    explicit TriggerableActionsQueueController(IObjectResolver* objectResolver) : _objectResolver(objectResolver) {}
    void RegisterAction(TriggerableActionTriggerType triggerType, MakeAction make) override;
    void ClearActions(TriggerableActionTriggerType triggerType) override;
    /// If an action fails, the rest are skipped and the error is only logged.
    Task<> Trigger(TriggerableActionTriggerType triggerType) override;

private:
    using Row = std::vector<std::shared_ptr<ITriggerableAction>>;
    Row MakeRow(TriggerableActionTriggerType triggerType);  // the most urgent action is the first

    IObjectResolver* _objectResolver;
    OrderedMap<TriggerableActionTriggerType, std::vector<MakeAction>> _actions;
};

}  // namespace game
