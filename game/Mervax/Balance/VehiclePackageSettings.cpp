#include "game/Mervax/Balance/VehiclePackageSettings.h"

#include "engine/scene/Assets.h"
#include "engine/scene/SceneObject.h"

namespace game {

DESCRIBE(VehiclePackageSettings, EnumMeasurementSystem, DefaultGroundDetection)

const VehiclePackageSettings& VehiclePackageSettings::Get() {
    static const auto& settings = *Assets::Load<VehiclePackageSettings>("VehiclePackageSettings");
    return settings;
}

}  // namespace game
