#pragma once
#include <string>
#include <vector>

#include "engine/animation/HumanBone.h"
#include "engine/base/OrderedMap.h"
#include "engine/base/Type.h"
#include "game/audio/SoundKey.h"
#include "game/units/damage/DamageObject.h"

namespace game {
using namespace engine;

struct WeaponUsageConfig {
    std::vector<DamageObject> CounterAttacks;  // a random one is used
    float DistanceForCounterAttack = 1.3f;     // m
    float CounterAttackExitDelay = 0;          // s
    SoundKey AimSound;
    float AimDuration = 0;  // s

    DESCRIBED(WeaponUsageConfig)
};
/// How an NPC uses weapons. It needs an entry for every weapon it may hold.
struct NpcWeaponUsageConfig {
    HumanBone AimBone = HumanBone::Chest;
    HumanBone AimBoneInVehicle = HumanBone::RightFoot;
    OrderedMap<std::string, WeaponUsageConfig> WeaponConfigs;  // by weapon id

    const WeaponUsageConfig* GetWeaponUsageConfig(const std::string& id) const { return WeaponConfigs.Find(id); }

    DESCRIBED(NpcWeaponUsageConfig)
};

}  // namespace game
