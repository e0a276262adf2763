#include "game/vehicles/PowerUps.h"

#include "engine/loop/Clock.h"
#include "engine/physics/RigidBody.h"
#include "game/vehicles/simulation/CarController.h"

namespace game {

PowerUpWithDuration::PowerUpWithDuration(float duration) : _completeTime(Clock::Time() + duration) {}

void PowerUpWithDuration::Activate(game::CarController* carController) { CarController = carController; }

bool PowerUpWithDuration::Completed() const {
    if (CarController) Tick();
    return Clock::Time() >= _completeTime;
}

void SpeedUpPowerUp::Tick() const {
    const ICarControl* control = CarController->CarControl();
    if (control == nullptr) return;
    RigidBody& body = CarController->RB();
    const Vector3 forward = body.Rotation() * Vector3{0, 0, 1};
    body.AddForce(forward * (_powerUpForce * control->Acceleration()), ForceMode::Acceleration);
}

}  // namespace game
