#include "game/ui/map/MapConfig.h"

namespace game {

DESCRIBE(MapIconConfig, Type, Icon, Color, Size, Behaviour)
DESCRIBE(MapAreaConfig, Type, Icon, Color)
DESCRIBE(MapConfig, MapOriginOffset, HalfMapHeight, GameMenuMapScale, DefaultMinimapScale, InCarMinimapScale,
         MapScaleChangeDuration, Icons, AreaConfigSet, MissionMarkerPathColor, PlayerMarkerPathColor,
         PlayerMarkerDeactivateDistance)

}  // namespace game
