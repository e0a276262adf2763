#include "game/activities/missions/stages/explodePyramids/UnitSpawner.h"

#include <algorithm>
#include <array>

#include "engine/loop/Waits.h"
#include "engine/scene/SceneObject.h"
#include "game/units/IUnit.h"
#include "game/units/animator/IUnitAnimator.h"
#include "game/units/attributes/IUnitAttributesState.h"
#include "game/units/damage/DamageObject.h"
#include "game/units/death/IDeathHandler.h"
#include "game/units/factory/BaseNpcBlueprint.h"
#include "game/units/factory/IUnitFactory.h"
#include "game/units/factory/NpcInitializeActions.h"
#include "game/units/ragdoll/IRagdoll.h"
#include "game/units/state/IUnitState.h"

namespace game {

DESCRIBE(UnitSpawnerData, UnitId, SkinId, BehaviourId, WeaponId, Health, SpawnPoint, Attributes)
DESCRIBE(UnitSpawner, _spawnDataSet)
DESCRIBE(ExplodeNpcPyramidsHitBox, _unitSpawner)

void UnitSpawner::OnCreated() { SpawnAsync().Forget(); }

Task<> UnitSpawner::SpawnAsync() {
    co_await NextFrame{};
    for (const UnitSpawnerData& data : _spawnDataSet) {
        SpawnUnit(data)->State()->Attributes()->TryApply(std::array{UnitAttributesUtility::VisualDespawn,
                                                                    UnitAttributesUtility::DisableDeathFlickering,
                                                                    UnitAttributesUtility::IgnoreAimTarget});
    }
    ListenUnitsDeathTask().Forget();
}

IUnit* UnitSpawner::SpawnUnit(const UnitSpawnerData& data) {
    BaseNpcBlueprint blueprint;
    blueprint.SetPositionAndRotation(data.SpawnPoint->Position(), data.SpawnPoint->Rotation())
        .OverrideUnitId(data.UnitId)
        .OverrideSkinId(data.SkinId)
        .OverrideAgentAiId(data.BehaviourId)
        .OverrideWeaponId(data.WeaponId)
        .AddAction(std::make_shared<AddAttributesNpcInitializeAction>(data.Attributes))
        .AddAction(std::make_shared<SetHealthNpcInitializeAction>(data.Health))
        .AddAction(std::make_shared<EnableNpcInitializeAction>(true))
        .AddAction(std::make_shared<SetActiveNpcInitializeAction>(true));
    IUnit* unit = _unitFactory->SpawnNpc(blueprint);
    _spawnedUnits.emplace_back(unit);
    return unit;
}

Task<> UnitSpawner::ListenUnitsDeathTask() {
    co_await Until{[this] {
        return std::any_of(_spawnedUnits.begin(), _spawnedUnits.end(),
                           [](const Ref<IUnit>& unit) { return unit && unit->State()->IsDead(); });
    }};
    _isDestroyed = true;
}

void UnitSpawner::KillAll() {
    for (const Ref<IUnit>& unit : _spawnedUnits) {
        if (!unit || !unit->HasAnimator()) continue;
        unit->Animator()->Ragdoll()->Activate();
        unit->State()->Attributes()->TryApply(UnitAttributesUtility::Dying);
        unit->DeathHandler()->RequestDeath("");
    }
}

void UnitSpawner::OnDestroyed() {
    _isDestroyed = true;
    for (; !_spawnedUnits.empty(); _spawnedUnits.pop_back()) {
        if (_spawnedUnits.back()) _unitFactory->Return(_spawnedUnits.back().Get());
    }
}

void ExplodeNpcPyramidsHitBox::TakeHit(DamageObject* damage) {
    damage->Recycle();
    _unitSpawner->KillAll();
    Object().SetActive(false);
}

}  // namespace game
