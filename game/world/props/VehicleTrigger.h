#pragma once
#include "engine/base/Event.h"
#include "engine/base/Quaternion.h"
#include "engine/base/Type.h"
#include "engine/base/Vector.h"
#include "engine/scene/Component.h"

namespace game {
using namespace engine;

class IVehicle;

/// Reports cars that reach a place.
class VehicleTrigger : public Component {
public:
    Event<IVehicle*, Vector3, Quaternion>& OnVehicleEnter() { return _onVehicleEnter; }  // with the trigger's own place

protected:
    void OnTriggerEntered(Collider& own, Collider& other) override;

private:
    Event<IVehicle*, Vector3, Quaternion> _onVehicleEnter;

    DESCRIBED(VehicleTrigger)
};

}  // namespace game
