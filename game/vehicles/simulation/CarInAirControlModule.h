#pragma once
#include "engine/base/Subscription.h"
#include "game/vehicles/simulation/VehicleModuleSystem.h"

namespace engine {
struct Contact;
}

namespace game {

/// Keeps a flying car pointed in its direction of flight, so that it lands on its wheels.
class CarInAirControlModule : public VehicleModule {
public:
    float InAirTimeForFullForce = 3;      // s
    float CollisionTimeForFullForce = 1;  // s after touching something
    float AddForceMultiplier = 0.2f;
    float AddTorqueMultiplier = 0.02f;
    float MaxAngle = 45;  // degrees between heading and flight at which it still has full effect

    void Initialize(VehicleController* vehicle) override;
    void Dispose() override;
    void UpdatePhysics(float deltaTime) override;

private:
    void OnCollision(VehicleController* vehicle, const Contact& collision);
    void Stabilize();
    void StopSliding();

    float _lastGroundedTime = 0, _lastCollisionTime = 0;  // game time
    float _speedNormalized = 0;
    Subscriptions _collisions;

    DESCRIBED(CarInAirControlModule)
};

}  // namespace game
