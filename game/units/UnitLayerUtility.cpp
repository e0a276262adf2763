#include "game/units/UnitLayerUtility.h"

#include "engine/scene/SceneObject.h"
#include "game/units/IUnit.h"
#include "game/units/body/IUnitBody.h"

namespace game {

void UnitLayerUtility::UseSkillLayer(IUnitBody* body) {
    if (Transform* transform = body->Transform()) transform->Object().SetLayer(SkillLayer);
}

void UnitLayerUtility::RestoreLayer(IUnit* unit) {
    if (unit == nullptr || !unit->IsExist()) return;
    if (Transform* transform = unit->Body()->Transform()) transform->Object().SetLayer(UnitLayer);
}

}  // namespace game
