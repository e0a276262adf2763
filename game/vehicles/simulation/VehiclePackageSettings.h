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
    int LayerForAiDetection = 11;                                     // on which computer drivers see other cars
    std::vector<const SceneObject*> AvailableVehicles;                // for scenes that have none
    const SceneObject* PlayerControllerPrefab = nullptr;
    const SceneObject* PlayerControllerPrefab_ForMobile = nullptr;
    const SceneObject* DefaultGroundDetection = nullptr;  // for scenes that have none

    static bool IsMobilePlatform();
    static const VehiclePackageSettings& Get();  // an error when there is none

    DESCRIBED(VehiclePackageSettings)
};

}  // namespace game
