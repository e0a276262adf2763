#include "game/city/crowd/RobbedPerson.h"

#include <algorithm>

#include "engine/base/Geometry.h"
#include "engine/loop/Waits.h"
#include "engine/scene/Transform.h"
#include "game/city/population/DynamicObjectGroups.h"
#include "game/city/population/IDynamicObjectsService.h"
#include "game/common/grid/ISceneGrid.h"
#include "game/units/IUnit.h"
#include "game/units/animator/IUnitAnimator.h"
#include "game/units/animator/UnitAnimatorUtility.h"
#include "game/units/attributes/IUnitAttributesState.h"
#include "game/units/body/IUnitBody.h"
#include "game/units/factory/BaseNpcBlueprint.h"
#include "game/units/factory/IUnitFactory.h"
#include "game/units/factory/NpcInitializeActions.h"
#include "game/units/npc/INpcProvider.h"
#include "game/units/npc/NpcController.h"
#include "game/units/player/IPlayerProvider.h"
#include "game/units/state/IUnitState.h"

namespace game {

DESCRIBE(RobbedPerson, Who)

void RobbedPerson::Construct(IUnitFactory* unitFactory, IDynamicObjectsService* dynamicObjectsService,
                             IPlayerProvider* playerProvider, INpcProvider* npcProvider) {
    _unitFactory = unitFactory;
    _dynamicObjectsService = dynamicObjectsService;
    _playerProvider = playerProvider;
    _npcProvider = npcProvider;
}

void RobbedPerson::OnStart() {
    if (_unitFactory != nullptr) StartRoutine(Stand());
}
void RobbedPerson::OnDestroyed() { GoAway(); }

Routine RobbedPerson::Stand() {
    constexpr float Period = 0.3f, ComesWithin = 60;  // s, m from the player: the range of the crowd
    while (!_unit) {
        co_await Seconds{Period};
        const IUnit* player = _playerProvider->Player();
        const bool isNear =
            player != nullptr && Distance(player->Body()->Position(), GetTransform().Position()) < ComesWithin;
        if (isNear && !TryCome()) co_return;
    }
    while (_unit && IsThreatened()) co_await Seconds{Period};
    GoAway();
}

/// False: the crowd has no room for him.
bool RobbedPerson::TryCome() {
    constexpr int HandsUp = 1;
    auto* crowd =
        dynamic_cast<NpcDynamicObjectGroup*>(_dynamicObjectsService->GetGroup(SceneGridUtility::NpcDynamicObjectGroup));
    if (crowd == nullptr) return false;
    BaseNpcBlueprint blueprint;
    blueprint.SetUnit(Who)
        .SetPositionAndRotation(GetTransform().Position(), GetTransform().Rotation())
        .AddAction(std::make_shared<SetActiveNpcInitializeAction>(true));
    IUnit* unit = _unitFactory->SpawnNpc(blueprint);
    if (!crowd->TryInsert(unit)) return false;
    _unit = unit;
    unit->NpcController()->SetEnableAI(false);
    unit->Animator()->SetAnimatorInt(UnitAnimatorUtility::ShockIdHash, HandsUp);
    unit->Animator()->SetAnimatorBool(UnitAnimatorUtility::IsShockedHash, true);
    return true;
}

/// Whether a robber nearby has nobody else to fight.
bool RobbedPerson::IsThreatened() const {
    constexpr float Reach = 6;  // m
    const Vector3 at = _unit->Body()->Position();
    return !_unit->State()->IsDead() &&
           std::ranges::any_of(_npcProvider->ActiveNPC().Items(), [&](const NpcController* npc) {
               const IUnit* unit = npc->Unit();
               return npc->Role() == NpcRole::Enemy && !unit->State()->IsDead() &&
                      !UnitAttributesUtility::HasAttribute(unit, UnitAttributesUtility::HasAgro) &&
                      Distance(unit->Body()->Position(), at) < Reach;
           });
}

void RobbedPerson::GoAway() {
    IUnit* unit = _unit.Get();
    _unit = nullptr;
    if (unit == nullptr || !unit->IsActive() || unit->State()->IsDead()) return;
    if (unit->HasAnimator()) unit->Animator()->SetAnimatorBool(UnitAnimatorUtility::IsShockedHash, false);
    unit->NpcController()->SetEnableAI(true);
}

}  // namespace game
