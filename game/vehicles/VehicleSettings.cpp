#include "game/vehicles/VehicleSettings.h"

#include "engine/scene/SceneObject.h"

namespace game {

DESCRIBE(VehicleSettings, VehicleWorldSpaceIndicatorPrefab, IndicatorOffset, VelocityMinFOV, VelocityMaxFOV,
         VelocityMaxSpeedFOV, VelocityMaxSpeed)

}  // namespace game
