#include "game/Units/NPC/Configurations/NpcWeaponUsageConfig.h"

namespace game {

DESCRIBE(WeaponUsageConfig, CounterAttacks, DistanceForCounterAttack, CounterAttackExitDelay, AimSound, AimDuration)
DESCRIBE(NpcWeaponUsageConfig, AimBone, AimBoneInVehicle, WeaponConfigs)

}  // namespace game
