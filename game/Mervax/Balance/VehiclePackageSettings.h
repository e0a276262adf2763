#pragma once
#include <vector>

#include "engine/base/Type.h"

namespace engine {
class SceneObject;
}

namespace game {
using namespace engine;

enum class MeasurementSystem { KM, Mile };
DESCRIBE_ENUM(MeasurementSystem, KM, Mile)

/// What all vehicles share: the asset "VehiclePackageSettings".
struct VehiclePackageSettings {
    MeasurementSystem EnumMeasurementSystem = MeasurementSystem::KM;  // of speeds that are shown
    const SceneObject* DefaultGroundDetection = nullptr;              // for scenes that have none

    static const VehiclePackageSettings& Get();  // an error when there is none

    DESCRIBED(VehiclePackageSettings)
};

}  // namespace game
