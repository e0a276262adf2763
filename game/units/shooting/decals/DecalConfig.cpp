/*
 * Describes the decal settings types to the engine, field by field, by name.
 */
#include "game/units/shooting/decals/DecalConfig.h"

#include "engine/render/Material.h"

namespace game {

DESCRIBE(DecalInfo, decalObjectTagSet, hitEffectObjectTagSet, effectSizeRange)
DESCRIBE(DecalInfoContainer, tag, surfaces, info)
DESCRIBE(DecalConfig, decalInfoSet)

}  // namespace game
