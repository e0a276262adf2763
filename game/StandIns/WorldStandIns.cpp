#include "engine/container/Implements.h"
#include "game/Features/TriggerableActions/ITriggerableActionsQueueController.h"
#include "game/GameServices/ISceneService.h"
#include "game/GameServices/World/IWorldResourcesInitializer.h"
#include "game/Infrastructure/Installers/Binding.h"

namespace game {
namespace {

class NoWorldResources final : public Implements<IWorldResourcesInitializer> {
public:
    Task<> InitializeResourcesAsync() override { co_return; }
};
/// There is one scene.
class OneScene final : public Implements<ISceneService> {
public:
    Event<const SceneId&>& OnSceneChanged() override { return _never; }
    bool IsNeedReload() const override { return false; }
    const SceneId& CurrentSceneId() const override { return _scene; }
    SceneId CurrentMissionSceneId() const override { return _scene; }

private:
    Event<const SceneId&> _never;
    SceneId _scene{"Yard"};
};
class NoTriggerableActions final : public Implements<ITriggerableActionsQueueController> {
public:
    void RegisterAction(TriggerableActionTriggerType, MakeAction) override {}
    void ClearActions(TriggerableActionTriggerType) override {}
    Task<> Trigger(TriggerableActionTriggerType) override { co_return; }
};

}  // namespace

STAND_IN(WorldResourcesInitializer) { builder.BindInterfacesTo<NoWorldResources>(); }
STAND_IN(SceneService) { builder.BindInterfacesTo<OneScene>(); }
STAND_IN(TriggerableActionsQueueController) { builder.BindInterfacesTo<NoTriggerableActions>(); }

}  // namespace game
