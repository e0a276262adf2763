#include "game/units/skills/search/SearchUnitConfig.h"

#include "game/units/attributes/Conditions.h"
#include "game/units/skills/search/TargetsSearchConfig.h"

namespace game {

DESCRIBE(AngleScanVolumeConfig, availableDistance, horizontalViewAngle, verticalViewAngle, lookBehind)
DESCRIBE(AngleScanVolumePreset, VolumeConfig)
DESCRIBE(SearchUnitConfig, targetsCount, UnitConditions, UnitSearchConditions, TargetConditions, allowObstaclesBetween,
         useCustomObstaclesLayers, obstaclesLayers, allowUnitsInSearchArea, scanMethod, AngleScanVolumePreset,
         MeshScanVolumeConfig, AngleScanVolumeConfig, CustomSearchConfig)

}  // namespace game
