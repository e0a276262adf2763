#pragma once
#include <vector>

#include "game/Units/CoreUnit/Attributes/UnitAttribute.h"
#include "game/Units/CoreUnit/Skills/PassiveSkillModel.h"

namespace game {

/// Whoever has the skill carries these attributes.
struct AddAttributesModel : PassiveSkillModel {
    std::shared_ptr<IPassiveSkill> CreateSkill(IUnit* unit, IObjectResolver& resolver) const override;

    std::vector<UnitAttribute> attributes;

    DESCRIBED(AddAttributesModel)
};

}  // namespace game
