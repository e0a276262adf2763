#pragma once
#include <optional>
#include <vector>

#include "engine/base/Type.h"
#include "game/common/Ids.h"
#include "game/common/MissionPointId.h"
#include "game/units/SkinId.h"
#include "game/units/npc/PatrolAreaType.h"

namespace game {
using namespace engine;

struct UnitPreset;

/// How one NPC is made: a preset, and what differs from it.
struct UnitBlueprintConfig {
    game::UnitId GetUnitId() const;
    const game::SkinId& GetSkinId() const;
    const AgentBehaviourId& GetBehaviourId() const;
    const game::WeaponId& GetWeaponId() const;
    void ForceOverride();  // what the preset says now is written down here

    const UnitPreset* UnitId = nullptr;
    bool SetSkin = false;
    bool SetBehaviour = false;
    bool SetWeapon = false;
    game::SkinId SkinId;
    AgentBehaviourId BehaviourId;
    game::WeaponId WeaponId;

    DESCRIBED(UnitBlueprintConfig)
};

struct NpcAiConfig {
    std::vector<MissionPointId> patrolPath;
    PatrolAreaType patrolType = PatrolAreaType::Linear;

    DESCRIBED(NpcAiConfig)
};
struct NpcSpawnConfig {
    MissionPointId SpawnPoint;
    UnitBlueprintConfig NpcBlueprintPreset;
    std::optional<NpcAiConfig> AiConfig;

    DESCRIBED(NpcSpawnConfig)
};

}  // namespace game
