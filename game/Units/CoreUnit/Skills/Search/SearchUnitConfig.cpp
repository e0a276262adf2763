#include "game/Units/CoreUnit/Skills/Search/SearchUnitConfig.h"

#include "game/Units/CoreUnit/Attributes/Conditions.h"
#include "game/Units/CoreUnit/Skills/Search/TargetsSearchConfig.h"

namespace game {

DESCRIBE(AngleScanVolumeConfig, availableDistance, horizontalViewAngle, verticalViewAngle, lookBehind)
DESCRIBE(AngleScanVolumePreset, VolumeConfig)
DESCRIBE(SearchUnitConfig, targetsCount, UnitConditions, UnitSearchConditions, TargetConditions, allowObstaclesBetween,
         useCustomObstaclesLayers, obstaclesLayers, allowUnitsInSearchArea, scanMethod, AngleScanVolumePreset,
         MeshScanVolumeConfig, AngleScanVolumeConfig, CustomSearchConfig)

}  // namespace game
