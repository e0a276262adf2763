#include "game/performance/RenderQueueConfig.h"

#include "engine/render/Material.h"

namespace game {

DESCRIBE(RenderQueueTypeData, type, config)
DESCRIBE(RenderQueueConfig, configSet)

}  // namespace game
