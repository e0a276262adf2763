#include "game/vehicles/simulation/VehiclePackageSettings.h"

#include "engine/scene/Assets.h"
#include "engine/scene/SceneObject.h"

namespace game {

DESCRIBE(VehiclePackageSettings, EnumMeasurementSystem, LayerForAiDetection, AvailableVehicles, PlayerControllerPrefab,
         PlayerControllerPrefab_ForMobile, DefaultGroundDetection)

bool VehiclePackageSettings::IsMobilePlatform() {
#ifdef __ANDROID__
    return true;
#else
    return false;
#endif
}

const VehiclePackageSettings& VehiclePackageSettings::Get() {
    static const auto& settings = *Assets::Load<VehiclePackageSettings>("VehiclePackageSettings");
    return settings;
}

}  // namespace game
