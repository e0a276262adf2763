#pragma once
#include "engine/base/Vector.h"
#include "game/vehicles/simulation/VehicleModuleSystem.h"

namespace game {

/// Turns a sliding car's movement towards where it steers.
class DriftHelperModule : public VehicleModule {
public:
    Vector2 MinMaxSpeed{5, 30};           // m/s, from no effect to full effect
    Vector2 MinMaxVelocityAngle{15, 90};  // degrees, likewise
    float VelocityChangeSpeed = 60;       // degrees per second

    void UpdatePhysics(float deltaTime) override;

private:
    DESCRIBED(DriftHelperModule)
};

}  // namespace game
