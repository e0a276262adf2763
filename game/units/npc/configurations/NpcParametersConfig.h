#pragma once
#include "engine/base/Type.h"
#include "game/units/npc/NpcRole.h"

namespace game {
using namespace engine;

enum class CourageLevel { Unset = 0, Cowardly = 1, Cautious = 2, Brave = 3 };
DESCRIBE_ENUM(CourageLevel, Unset, Cowardly, Cautious, Brave)

/// An NPC's abilities.
struct NpcParametersConfig {
    NpcRole role = NpcRole::Neutral;
    bool sidesWithHero = false;  // it fights his enemies, whatever its role
    CourageLevel courage = CourageLevel::Unset;
    float aimingSkill = 0;        // 0 to 1: shortens the aiming
    float burstControlSkill = 0;  // 0 to 1: the share of a clip used in one burst
    float accuracySkill = 1;      // 0 to 1
    bool canRunAndShoot = false;
    bool canRunAndReload = false;
    float enemyDetectDistance = 45;   // m
    float leaderDetectDistance = 70;  // m

    DESCRIBED(NpcParametersConfig)
};

}  // namespace game
