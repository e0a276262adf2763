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

/// How to make one NPC: a preset, and where to deviate from it.
struct UnitBlueprintConfig {
    game::UnitId GetUnitId() const;
    const game::SkinId& GetSkinId() const;
    const AgentBehaviourId& GetBehaviourId() const;
    const game::WeaponId& GetWeaponId() const;
    void ForceOverride();  // copies the preset's current values into this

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
