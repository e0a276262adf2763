#pragma once
#include "engine/base/Type.h"

namespace engine {
class SceneObject;
}

namespace game {
using namespace engine;

struct VehicleSettings {
    const SceneObject* VehicleWorldSpaceIndicatorPrefab = nullptr;
    float IndicatorOffset = 0;  // metres above the vehicle's own anchor for it
    // Initial values of the camera behind a car.
    float VelocityMinFOV = 40;        // degrees, at rest
    float VelocityMaxFOV = 70;        // degrees, at VelocityMaxSpeedFOV
    float VelocityMaxSpeedFOV = 100;  // m/s
    float VelocityMaxSpeed = 100;     // m/s at which the camera is farthest away

    DESCRIBED(VehicleSettings)
};
class IVehicleConfiguration {
public:
    virtual ~IVehicleConfiguration() = default;
    virtual const SceneObject* VehicleWorldSpaceIndicatorPrefab() const = 0;
    virtual float IndicatorOffset() const = 0;
};

}  // namespace game
