/*
 * Describes the fields of the settings types and hands out the one settings asset that the
 * shortcuts in B read.
 */
#include "game/vehicles/simulation/Settings.h"

#include "engine/program/Application.h"
#include "engine/scene/Assets.h"
#include "engine/scene/SceneObject.h"

namespace game {

DESCRIBE(GameSettings, EnumMeasurementSystem, LayerForAiDetection, AvailableVehicles)
DESCRIBE(ResourcesSettings, PlayerControllerPrefab, PlayerControllerPrefab_ForMobile, MervaxMainCamera,
         DefaultGroundDetection)
DESCRIBE(LayerSettings, ResetCarTrigger, RoadMask, VehicleMask)
DESCRIBE(Settings, GameSettings, ResourcesSettings)

bool GameSettings::IsMobilePlatform() { return Application::IsPhone(); }

const Settings& B::Settings() {
    // Loaded by the first call only, then shared by every later one.
    static const auto& settings = *Assets::Load<game::Settings>("Settings");
    return settings;
}

}  // namespace game
