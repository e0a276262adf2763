#pragma once
#include "engine/base/Event.h"
#include "engine/base/Quaternion.h"
#include "engine/base/Vector.h"

namespace game {
using namespace engine;

class ICutscene;
class IVehicle;

/// A car course, on the root of its scene.
class IDriveToPointController {
public:
    virtual ~IDriveToPointController() = default;
    virtual ICutscene* Cutscene() const = 0;  // nullptr if there is none
    virtual Event<IVehicle*>& OnFinishAction() = 0;
    virtual Event<IVehicle*, Vector3, Quaternion>& OnCheckPointAction() = 0;  // with the place where it would continue
    virtual void OnEndGame(bool stageIsComplete) = 0;
};

}  // namespace game
