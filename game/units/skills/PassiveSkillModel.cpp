/*
 * Describes the fields of the passive skill models and builds the key by which a skill is found
 * again.
 */
#include "game/units/skills/PassiveSkillModel.h"

#include <typeinfo>

#include "engine/base/TypeName.h"

namespace game {

DESCRIBE_DERIVED(PassiveSkillModel, SkillModel, duration)
DESCRIBE_DERIVED(ChargesPassiveSkillModel, PassiveSkillModel, maxCharges, chargeCooldown)

const std::string& PassiveSkillModel::SkillKey() const {
    // The concrete type's name is part of it, so two kinds of model with the same key still get
    // separate skills.
    if (_skillKey.empty()) _skillKey = key + "_passive_skill_" + ShortNameOf(typeid(*this));
    return _skillKey;
}

}  // namespace game
