#include "game/world/props/VehicleTrigger.h"

#include "engine/physics/Collider.h"
#include "engine/physics/RigidBody.h"
#include "engine/scene/Layers.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"
#include "game/vehicles/IVehicle.h"

namespace game {

DESCRIBE(VehicleTrigger)

void VehicleTrigger::OnTriggerEntered(Collider& /*own*/, Collider& other) {
    if (other.Object().Layer() != static_cast<int>(Layer::Car) || other.Body() == nullptr) return;
    if (auto* vehicle = other.Body()->Object().Get<IVehicle>()) {
        _onVehicleEnter(vehicle, GetTransform().Position(), GetTransform().Rotation());
    }
}

}  // namespace game
