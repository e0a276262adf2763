/*
 * Binds a queue of triggerable actions that stays empty. Registered actions are dropped without
 * being made, so Trigger has nothing to run and finishes at once for every trigger type.
 */
#include "engine/container/Implements.h"
#include "game/Features/TriggerableActions/ITriggerableActionsQueueController.h"
#include "game/Infrastructure/Installers/Binding.h"

namespace game {
namespace {

class NoTriggerableActions final : public Implements<ITriggerableActionsQueueController> {
public:
    void RegisterAction(TriggerableActionTriggerType, MakeAction) override {}
    void ClearActions(TriggerableActionTriggerType) override {}
    Task<> Trigger(TriggerableActionTriggerType) override { co_return; }
};

}  // namespace

STAND_IN(TriggerableActionsQueueController) { builder.BindInterfacesTo<NoTriggerableActions>(); }

}  // namespace game
