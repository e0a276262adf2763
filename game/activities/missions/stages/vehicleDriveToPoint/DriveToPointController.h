#pragma once
#include <vector>

#include "engine/base/Type.h"
#include "engine/scene/Component.h"
#include "game/activities/cutscenes/SequentialCutscene.h"
#include "game/activities/missions/stages/vehicleDriveToPoint/IDriveToPointController.h"
#include "game/world/props/VehicleTrigger.h"

namespace game {

class DriveToPointController : public Component, public IDriveToPointController {
public:
    ICutscene* Cutscene() const override { return cutscene.Get(); }
    Event<IVehicle*>& OnFinishAction() override { return _onFinishAction; }
    Event<IVehicle*, Vector3, Quaternion>& OnCheckPointAction() override { return _onCheckPointAction; }
    void OnEndGame(bool stageIsComplete) override;

protected:
    void OnStart() override;

private:
    void OnFinish(IVehicle* vehicle, Vector3, Quaternion) { _onFinishAction(vehicle); }

    std::vector<Ref<SceneObject>> endGameObjects;            // shown at the end …
    std::vector<Ref<SceneObject>> isCompleteEndGameObjects;  // … and these only after a win
    Ref<VehicleTrigger> finishTrigger;
    std::vector<Ref<VehicleTrigger>> checkpointTriggers;
    Ref<SequentialCutscene> cutscene;
    Event<IVehicle*> _onFinishAction;
    Event<IVehicle*, Vector3, Quaternion> _onCheckPointAction;

    DESCRIBED(DriveToPointController)
};

}  // namespace game
