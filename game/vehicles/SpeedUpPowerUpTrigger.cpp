#include "game/vehicles/SpeedUpPowerUpTrigger.h"

#include <algorithm>

#include "engine/base/Geometry.h"
#include "engine/physics/Collider.h"
#include "engine/physics/RigidBody.h"
#include "engine/scene/Layers.h"
#include "engine/scene/SceneObject.h"
#include "game/vehicles/IVehicle.h"
#include "game/vehicles/PowerUps.h"

namespace game {

DESCRIBE(SpeedUpPowerUpTrigger, SpeedUpForce, SpeedUpDuration)

void SpeedUpPowerUpTrigger::OnTriggerEntered(Collider&, Collider& other) {
    const RigidBody* body = other.Body();
    if (other.Object().Layer() != static_cast<int>(Layer::Car) || body == nullptr) return;
    auto* car = body->Object().Get<ICarVehicle>();
    if (car == nullptr || std::ranges::find(_carsInTrigger, body) != _carsInTrigger.end()) return;
    _carsInTrigger.push_back(body);
    if (Angle(GetTransform().Forward(), other.GetTransform().Forward()) > MaxAngleForSpeedUp) return;
    car->AddPowerUp(std::make_shared<SpeedUpPowerUp>(SpeedUpForce, SpeedUpDuration));
}
void SpeedUpPowerUpTrigger::OnTriggerLeft(Collider&, Collider& other) { std::erase(_carsInTrigger, other.Body()); }

}  // namespace game
