#include "engine/container/Implements.h"
#include "game/Features/TriggerableActions/ITriggerableActionsQueueController.h"
#include "game/GameServices/World/IWorldResourcesInitializer.h"
#include "game/Infrastructure/Installers/Binding.h"

namespace game {
namespace {

class NoWorldResources final : public Implements<IWorldResourcesInitializer> {
public:
    Task<> InitializeResourcesAsync() override { co_return; }
};
class NoTriggerableActions final : public Implements<ITriggerableActionsQueueController> {
public:
    void RegisterAction(TriggerableActionTriggerType, MakeAction) override {}
    void ClearActions(TriggerableActionTriggerType) override {}
    Task<> Trigger(TriggerableActionTriggerType) override { co_return; }
};

}  // namespace

STAND_IN(WorldResourcesInitializer) { builder.BindInterfacesTo<NoWorldResources>(); }
STAND_IN(TriggerableActionsQueueController) { builder.BindInterfacesTo<NoTriggerableActions>(); }

}  // namespace game
