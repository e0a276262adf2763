#pragma once
#include <vector>

#include "game/units/attributes/UnitAttribute.h"
#include "game/units/skills/PassiveSkillModel.h"

namespace game {

/// Gives its owner these attributes.
struct AddAttributesModel : PassiveSkillModel {
    std::shared_ptr<IPassiveSkill> CreateSkill(IUnit* unit, IObjectResolver& resolver) const override;

    std::vector<UnitAttribute> attributes;

    DESCRIBED(AddAttributesModel)
};

}  // namespace game
