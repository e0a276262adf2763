#include "game/Units/UnitPreset.h"

#include "engine/scene/SceneObject.h"
#include "game/Units/NPC/Configurations/NpcWeaponUsageConfig.h"

namespace game {

DESCRIBE(UnitStandConfig, idle, standScale)
DESCRIBE(UnitPreset, id, localizedName, enableRelaxStyle, battleStyle, relaxStyle, standConfig, skinId, baseHealth,
         movement, deathSound, weaponUsageConfig, agentBehaviourId, baseWeaponId, skills)
DESCRIBE(Skin, id, skin)

}  // namespace game
