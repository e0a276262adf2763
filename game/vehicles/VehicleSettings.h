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

    DESCRIBED(VehicleSettings)
};
class IVehicleConfiguration {
public:
    virtual ~IVehicleConfiguration() = default;
    virtual const SceneObject* VehicleWorldSpaceIndicatorPrefab() const = 0;
    virtual float IndicatorOffset() const = 0;
};

}  // namespace game
