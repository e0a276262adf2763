#include "game/performance/ShaderSettings.h"

namespace game {

DESCRIBE(ShaderSettings, shaderVariantCollection)

}  // namespace game
