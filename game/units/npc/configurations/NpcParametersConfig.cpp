/*
 * Lists the fields of an NPC's abilities for the engine's type description.
 */
#include "game/units/npc/configurations/NpcParametersConfig.h"

namespace game {

DESCRIBE(NpcParametersConfig, role, sidesWithHero, courage, aimingSkill, burstControlSkill, accuracySkill,
         canRunAndShoot, canRunAndReload, enemyDetectDistance, leaderDetectDistance)

}  // namespace game
