#pragma once
#include <functional>
#include <memory>

#include "engine/base/Type.h"
#include "engine/container/ObjectResolver.h"
#include "engine/loop/Task.h"

namespace game {
using namespace engine;

enum class TriggerableActionTriggerType {
    Login,
    PreloadState,
    GameLoaded,
    CampaignMissionComplete,
    EncounterMissionComplete,
    SideMissionComplete,
    SideMissionFail,
};
DESCRIBE_ENUM(TriggerableActionTriggerType, Login, PreloadState, GameLoaded, CampaignMissionComplete,
              EncounterMissionComplete, SideMissionComplete, SideMissionFail)
/// Something done or shown at a certain moment of the game.
class ITriggerableAction {
public:
    virtual ~ITriggerableAction() = default;
    virtual int Priority() const = 0;
    virtual Task<> Trigger() = 0;  // until it is finished
};
class ITriggerableActionsQueueController {
public:
    virtual ~ITriggerableActionsQueueController() = default;
    /// Creates the action each time it is needed.
    using MakeAction = std::function<std::shared_ptr<ITriggerableAction>(IObjectResolver&)>;
    virtual void RegisterAction(TriggerableActionTriggerType triggerType, MakeAction make) = 0;
    template <class Action> void RegisterAction(TriggerableActionTriggerType triggerType) {
        RegisterAction(triggerType, [](IObjectResolver& resolver) -> std::shared_ptr<ITriggerableAction> {
            return resolver.Make<Action>();
        });
    }
    virtual void ClearActions(TriggerableActionTriggerType triggerType) = 0;
    virtual Task<> Trigger(TriggerableActionTriggerType triggerType) = 0;  // runs them one after the other
};

}  // namespace game
