#pragma once
#include <vector>

#include "engine/base/Event.h"
#include "engine/base/Type.h"
#include "engine/scene/Component.h"
#include "game/activities/cutscenes/SequentialCutscene.h"
#include "game/camera/ChallengeCameras.h"
#include "game/world/props/BowlingPin.h"
#include "game/world/props/ChangeTimescaleTrigger.h"
#include "game/world/props/ThrowPlayerFromVehicleBlock.h"

namespace game {

/// A bowling lane with its pins, on the root of its scene.
class IBowlingController {
public:
    virtual ~IBowlingController() = default;
    virtual Event<>& OnKnockedPinAction() = 0;
    virtual Event<>& OnThrowPlayerAction() = 0;
    virtual ICutscene* Cutscene() const = 0;  // nullptr if there is none
    virtual int PinsCount() const = 0;
    virtual bool CanResetCar() const = 0;  // all pins have come to rest
    virtual void OnResetCar() = 0;
    virtual void OnEndGame(bool stageIsComplete) = 0;
};

class BowlingController : public Component, public IBowlingController {
public:
    Event<>& OnKnockedPinAction() override { return _onKnockedPinAction; }
    Event<>& OnThrowPlayerAction() override { return _onThrowPlayerAction; }
    ICutscene* Cutscene() const override { return cutscene.Get(); }
    int PinsCount() const override { return static_cast<int>(bowlingPins.size()); }
    bool CanResetCar() const override;
    void OnResetCar() override;
    void OnEndGame(bool stageIsComplete) override;

protected:
    void OnStart() override;

private:
    void OnKnockedActionPin() { _onKnockedPinAction(); }
    void OnThrowPlayer();

    std::vector<Ref<BowlingPin>> bowlingPins;
    std::vector<Ref<SceneObject>> endGameObjects;            // shown at the end …
    std::vector<Ref<SceneObject>> isCompleteEndGameObjects;  // … and these only after a win
    Ref<ThrowPlayerFromVehicleBlock> throwPlayerFromVehicleBlock;
    Ref<LookAtPlayerCamera> lookAtPlayerCamera;
    Ref<ChangeTimescaleTrigger> changeTimescaleTrigger;
    Ref<SequentialCutscene> cutscene;
    Event<> _onKnockedPinAction, _onThrowPlayerAction;

    DESCRIBED(BowlingController)
};

}  // namespace game
