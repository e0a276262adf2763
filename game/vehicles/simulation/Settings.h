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

/// Settings for scenes made only for driving.
struct GameSettings {
    MeasurementSystem EnumMeasurementSystem = MeasurementSystem::KM;  // for the speeds shown
    int LayerForAiDetection = 11;                                     // where computer drivers look for other cars
    std::vector<const SceneObject*> AvailableVehicles;                // for scenes without any

    static bool IsMobilePlatform();

    DESCRIBED(GameSettings)
};

/// Created for scenes that don't have their own.
struct ResourcesSettings {
    const SceneObject* PlayerControllerPrefab = nullptr;
    const SceneObject* PlayerControllerPrefab_ForMobile = nullptr;
    const SceneObject* MervaxMainCamera = nullptr;
    const SceneObject* DefaultGroundDetection = nullptr;

    DESCRIBED(ResourcesSettings)
};

/// The layers of the vehicles' world, for authors of its scenes.
struct LayerSettings {
    std::uint32_t ResetCarTrigger = 0;
    std::uint32_t RoadMask = 0;
    std::uint32_t VehicleMask = 0;

    DESCRIBED(LayerSettings)
};

/// Settings shared by all vehicles: the asset "Settings".
struct Settings {
    const game::GameSettings* GameSettings = nullptr;
    const game::ResourcesSettings* ResourcesSettings = nullptr;

    DESCRIBED(Settings)
};

/// Shortcut to the vehicles' settings. A missing asset is an error.
struct B {
    static const game::Settings& Settings();
    static const game::GameSettings& GameSettings() { return *Settings().GameSettings; }
    static const game::ResourcesSettings& ResourcesSettings() { return *Settings().ResourcesSettings; }
};

}  // namespace game
