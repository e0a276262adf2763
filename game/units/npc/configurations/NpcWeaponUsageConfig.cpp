/*
 * Lists the fields of both weapon usage structs for their type descriptions.
 */
#include "game/units/npc/configurations/NpcWeaponUsageConfig.h"

namespace game {

DESCRIBE(WeaponUsageConfig, CounterAttacks, DistanceForCounterAttack, CounterAttackExitDelay, AimSound, AimDuration)
DESCRIBE(NpcWeaponUsageConfig, AimBone, AimBoneInVehicle, WeaponConfigs)

}  // namespace game
