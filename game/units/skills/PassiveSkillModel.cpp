#include "game/units/skills/PassiveSkillModel.h"

#include <typeinfo>

#include "engine/base/TypeName.h"

namespace game {

DESCRIBE_DERIVED(PassiveSkillModel, SkillModel, duration)
DESCRIBE_DERIVED(ChargesPassiveSkillModel, PassiveSkillModel, maxCharges, chargeCooldown)

std::string PassiveSkillModel::SkillKey() const { return key + "_passive_skill_" + ShortNameOf(typeid(*this)); }

}  // namespace game
