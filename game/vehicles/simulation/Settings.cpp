#include "game/vehicles/simulation/Settings.h"

#include "engine/scene/Assets.h"
#include "engine/scene/SceneObject.h"

namespace game {

DESCRIBE(GameSettings, EnumMeasurementSystem, LayerForAiDetection, AvailableVehicles)
DESCRIBE(ResourcesSettings, PlayerControllerPrefab, PlayerControllerPrefab_ForMobile, MervaxMainCamera,
         DefaultGroundDetection)
DESCRIBE(LayerSettings, ResetCarTrigger, RoadMask, VehicleMask)
DESCRIBE(Settings, GameSettings, ResourcesSettings)

bool GameSettings::IsMobilePlatform() {
#ifdef __ANDROID__
    return true;
#else
    return false;
#endif
}

const Settings& B::Settings() {
    static const auto& settings = *Assets::Load<game::Settings>("Settings");
    return settings;
}

}  // namespace game
