#pragma once
#include "engine/base/Type.h"
#include "engine/scene/Component.h"
#include "game/vehicles/IVehicleInput.h"

namespace game {
using namespace engine;

/// Passes the driver's input to a vehicle.
class VehicleUnitInputSystem : public Component, public IVehicleInput {
public:
    float Steer() const override { return _steer; }
    float Acceleration() const override { return _acceleration; }
    float Brake() const override { return _brake; }
    void SetInput(float acceleration, float steer, float brake) override {
        _acceleration = acceleration;
        _steer = steer;
        _brake = brake;
    }
    void Reset() override { SetInput(0, 0, 0); }

private:
    float _steer = 0, _acceleration = 0, _brake = 0;

    DESCRIBED(VehicleUnitInputSystem)
};

}  // namespace game
