#include "game/units/npc/configurations/NpcParametersConfig.h"

namespace game {

DESCRIBE(NpcParametersConfig, role, courage, aimingSkill, burstControlSkill, accuracySkill, canRunAndShoot,
         canRunAndReload, enemyDetectDistance, leaderDetectDistance)

}  // namespace game
