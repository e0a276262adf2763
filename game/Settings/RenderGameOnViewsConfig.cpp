/*
 * Names the two drag thresholds and the list of view names for DESCRIBE.
 */
#include "game/Settings/RenderGameOnViewsConfig.h"

namespace game {

DESCRIBE(RenderGameOnViewsConfig, GameDragThreshold, ViewDragThreshold, GameRenderingViewNames)

}  // namespace game
