#include "game/GameServices/Mission/Stages/StageEnemies.h"

#include "engine/loop/Waits.h"
#include "engine/scene/SceneObject.h"
#include "game/Units/CoreUnit/Attributes/UnitAttribute.h"
#include "game/Units/CoreUnit/Body/IUnitBody.h"
#include "game/Units/CoreUnit/IUnit.h"
#include "game/Units/Factory/IUnitFactory.h"
#include "game/Units/NPC/NpcController.h"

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
