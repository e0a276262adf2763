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

/// How scenes that consist of vehicles alone are played.
struct GameSettings {
    MeasurementSystem EnumMeasurementSystem = MeasurementSystem::KM;  // of speeds that are shown
    int LayerForAiDetection = 11;                                     // on which computer drivers see other cars
    std::vector<const SceneObject*> AvailableVehicles;                // for scenes that have none

    static bool IsMobilePlatform();

    DESCRIBED(GameSettings)
};

/// What is made for scenes that don't bring it themselves.
struct ResourcesSettings {
    const SceneObject* PlayerControllerPrefab = nullptr;
    const SceneObject* PlayerControllerPrefab_ForMobile = nullptr;
    const SceneObject* MervaxMainCamera = nullptr;
    const SceneObject* DefaultGroundDetection = nullptr;

    DESCRIBED(ResourcesSettings)
};

/// The layers of the vehicles' world, for those who author its scenes.
struct LayerSettings {
    std::uint32_t ResetCarTrigger = 0;
    std::uint32_t RoadMask = 0;
    std::uint32_t VehicleMask = 0;

    DESCRIBED(LayerSettings)
};

/// What all vehicles share: the asset "Settings".
struct Settings {
    const game::GameSettings* GameSettings = nullptr;
    const game::ResourcesSettings* ResourcesSettings = nullptr;

    DESCRIBED(Settings)
};

/// The short way to the vehicles' settings. A missing asset is an error.
struct B {
    static const game::Settings& Settings();
    static const game::GameSettings& GameSettings() { return *Settings().GameSettings; }
    static const game::ResourcesSettings& ResourcesSettings() { return *Settings().ResourcesSettings; }
};

}  // namespace game
