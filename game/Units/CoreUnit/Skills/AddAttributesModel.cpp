#include "game/Units/CoreUnit/Skills/AddAttributesModel.h"

#include "engine/base/Errors.h"
#include "game/Units/CoreUnit/Skills/IPassiveSkill.h"

namespace game {

DESCRIBE_DERIVED(AddAttributesModel, PassiveSkillModel, attributes)

std::shared_ptr<IPassiveSkill> AddAttributesModel::CreateSkill(IUnit*, IObjectResolver&) const {
    Unwritten("AddAttributesModel::CreateSkill");
}

}  // namespace game
