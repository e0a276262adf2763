/*
 * Lists by name the fields of the navigation settings and of the activity categories inside them,
 * for the engine's descriptions of these types.
 */
#include "game/world/navigation/NavigationConfig.h"

#include "engine/scene/SceneObject.h"

namespace game {

DESCRIBE(ActivityCategory, CategoryName, Sprite, VideoClip, ActivityIds)
DESCRIBE(NavigationConfig, MissionMarkerLineRenderer, PlayerMarkerLineRenderer, MissionNavigationOrb,
         IsPlayerMarkerEnabled, PredefinedActivities, ActivitySearchRange, ActivitySearchDelay, Categories,
         SkipLastVisitedActivityCategoryCount, OutpostHideMarkerDistance, OutpostNameId)

}  // namespace game
