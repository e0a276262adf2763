#pragma once
#include "engine/base/Type.h"

namespace engine {
class SceneObject;
}

namespace game {
using namespace engine;

struct VehicleSettings {
    const SceneObject* VehicleWorldSpaceIndicatorPrefab = nullptr;
    float IndicatorOffset = 0;  // metres above the vehicle's own place for it
    // The camera behind a car begins with these.
    float VelocityMinFOV = 40;        // degrees, standing
    float VelocityMaxFOV = 70;        // degrees, at VelocityMaxSpeedFOV
    float VelocityMaxSpeedFOV = 100;  // m/s
    float VelocityMaxSpeed = 100;     // m/s at which the camera is as far off as it gets

    DESCRIBED(VehicleSettings)
};
class IVehicleConfiguration {
public:
    virtual ~IVehicleConfiguration() = default;
    virtual const SceneObject* VehicleWorldSpaceIndicatorPrefab() const = 0;
    virtual float IndicatorOffset() const = 0;
};

}  // namespace game
