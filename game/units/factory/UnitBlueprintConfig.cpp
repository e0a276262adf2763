/*
 * Works out which values an NPC gets: the config's own where the matching flag is set, otherwise
 * the preset's. GetUnitId copes with a missing preset by returning the id "null"; the other
 * getters need either a preset or their flag.
 */
#include "game/units/factory/UnitBlueprintConfig.h"

#include "game/units/UnitPreset.h"

namespace game {

DESCRIBE(UnitBlueprintConfig, UnitId, SetSkin, SetBehaviour, SetWeapon, SkinId, BehaviourId, WeaponId)
DESCRIBE(NpcAiConfig, patrolPath, patrolType)
DESCRIBE(NpcSpawnConfig, SpawnPoint, NpcBlueprintPreset, AiConfig)

game::UnitId UnitBlueprintConfig::GetUnitId() const { return UnitId != nullptr ? UnitId->Id() : game::UnitId("null"); }
const game::SkinId& UnitBlueprintConfig::GetSkinId() const { return SetSkin ? SkinId : UnitId->skinId; }
const AgentBehaviourId& UnitBlueprintConfig::GetBehaviourId() const {
    return SetBehaviour ? BehaviourId : UnitId->agentBehaviourId;
}
const game::WeaponId& UnitBlueprintConfig::GetWeaponId() const { return SetWeapon ? WeaponId : UnitId->baseWeaponId; }
// The values are fetched before the flags are set; the other way round, the getters would return
// the config's own old values.
void UnitBlueprintConfig::ForceOverride() {
    SkinId = GetSkinId();
    BehaviourId = GetBehaviourId();
    WeaponId = GetWeaponId();
    SetSkin = SetBehaviour = SetWeapon = true;
}

}  // namespace game
