#include "game/activities/missions/stages/parts/StageEnemies.h"

#include "engine/loop/Waits.h"
#include "engine/scene/SceneObject.h"
#include "game/units/IUnit.h"
#include "game/units/attributes/UnitAttribute.h"
#include "game/units/body/IUnitBody.h"
#include "game/units/factory/IUnitFactory.h"
#include "game/units/npc/NpcController.h"

namespace game {
namespace {

bool IsSeen(const Ref<IUnit>& unit) {
    const Transform* body = unit ? unit->Body()->Transform() : nullptr;
    return body != nullptr && body->Object().IsActive();
}

}  // namespace

void StageEnemies::Activate(IUnit* enemy) {
    enemy->NpcController()->SetEnableAI(true);
    enemy->SetIsActive(true);
}

Task<> StageEnemies::ReturnAsync(IUnitFactory* unitFactory, std::vector<Ref<IUnit>> enemies) {
    for (const Ref<IUnit>& enemy : enemies) {
        if (!enemy) continue;
        if (UnitAttributesUtility::HasAttribute(enemy.Get(), UnitAttributesUtility::Dying)) {
            co_await Until{[enemy] { return !IsSeen(enemy); }};
        }
        if (enemy) unitFactory->Return(enemy.Get());
    }
}

}  // namespace game
