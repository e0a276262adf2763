#include "game/ui/services/RenderGameOnViewsConfig.h"

namespace game {

DESCRIBE(RenderGameOnViewsConfig, GameDragThreshold, ViewDragThreshold, GameRenderingViewNames)

}  // namespace game
