#include "game/activities/missions/stages/parts/StageEnemies.h"

#include "engine/base/Geometry.h"
#include "engine/scene/SceneObject.h"
#include "game/units/IUnit.h"
#include "game/units/attributes/UnitAttribute.h"
#include "game/units/body/IUnitBody.h"
#include "game/units/combat/ICombatManager.h"
#include "game/units/factory/IUnitFactory.h"
#include "game/units/minds/NpcNavmeshUtility.h"
#include "game/units/minds/UnitAgent.h"
#include "game/units/npc/NavMeshMovement.h"
#include "game/units/npc/NpcController.h"
#include "game/units/shooting/IWeaponController.h"
#include "game/units/state/IUnitState.h"

namespace game {
namespace {

bool IsThere(const Ref<IUnit>& unit) {
    const Transform* body = unit ? unit->Body()->Transform() : nullptr;
    return body != nullptr && body->Object().IsActive();
}
bool CanRun(const Ref<IUnit>& unit) { return IsThere(unit) && !unit->State()->IsDead(); }

void StopFighting(IUnit& unit) {
    unit.NpcController()->ChangeRole(NpcRole::Neutral);
    if (UnitAgent* mind = unit.NpcController()->GetAgent()) mind->SetActive(false);
    unit.CombatManager()->InterruptAll();
    unit.WeaponController()->UnequipCurrentWeapon();
}

Vector3 RefugeOf(const IUnit& unit, Vector3 from) {
    constexpr Vector2 Far{60, 90};      // m
    constexpr float SampleRadius = 10;  // m
    const Vector3 place = unit.Body()->Position();
    const Vector3 way = Normalized(Vector3{place.x - from.x, 0, place.z - from.z});
    return NpcNavmeshUtility::GetFarawayFromCrime(from, way, Far, SampleRadius).value_or(place);
}

}  // namespace

void StageEnemies::Activate(IUnit* enemy) {
    enemy->NpcController()->SetEnableAI(true);
    enemy->SetIsActive(true);
}

Routine StageEnemies::Flee(std::vector<Ref<IUnit>> enemies, Vector3 from) {
    std::erase_if(enemies, [](const Ref<IUnit>& enemy) { return !CanRun(enemy); });
    std::vector<Vector3> refuges;
    for (const Ref<IUnit>& enemy : enemies) {
        StopFighting(*enemy);
        refuges.push_back(RefugeOf(*enemy, from));
    }
    for (;; co_await NextFrame{}) {
        for (std::size_t i = 0; i < enemies.size(); ++i) {
            if (!CanRun(enemies[i])) continue;
            INpcMovement& movement = enemies[i]->NpcController()->Movement();
            if (movement.Move(refuges[i], true)) movement.StopMovement();
        }
    }
}

Task<> StageEnemies::ReturnAsync(IUnitFactory* unitFactory, std::vector<Ref<IUnit>> enemies) {
    // When a mission starts again, he has already been taken out of play, behind a black screen.
    const Ref<IUnit> player = unitFactory->Player();
    if (player && player->IsActive() && player->State()->IsDead()) {
        co_await UntilRevived(player);
    }
    for (const Ref<IUnit>& enemy : enemies) {
        if (!enemy) continue;
        if (UnitAttributesUtility::HasAttribute(enemy.Get(), UnitAttributesUtility::Dying)) {
            co_await Until{[&enemy] { return !IsThere(enemy); }};
        }
        if (enemy) unitFactory->Return(enemy.Get());
    }
}

Task<> StageEnemies::UntilGone(Ref<IUnit> player) {
    constexpr float Far = 80, Jump = 10;  // m
    if (!player) co_return;
    const Vector3 place = player->Body()->Position();
    for (Vector3 last = place; player && player->IsActive(); co_await NextFrame{}) {
        const Vector3 now = player->Body()->Position();
        if (Distance(now, place) > Far || Distance(now, last) > Jump) co_return;
        last = now;
    }
}

Until StageEnemies::UntilRevived(Ref<IUnit> player) {
    return Until{[player] { return !player || !player->State()->IsDead(); }};
}

}  // namespace game
