/*
 * Names the one field of the shader settings, the variant collection, for DESCRIBE.
 */
#include "game/Settings/ShaderSettings.h"

namespace game {

DESCRIBE(ShaderSettings, shaderVariantCollection)

}  // namespace game
