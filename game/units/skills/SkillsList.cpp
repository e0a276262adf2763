#include "game/units/skills/SkillsList.h"

#include "game/units/skills/ActiveSkillModel.h"
#include "game/units/skills/PassiveSkillModel.h"

namespace game {

DESCRIBE(ActiveSkillContainer, skillModel)
DESCRIBE(SkillsList, activeSkills, passiveSkills)
DESCRIBE(SkillsStorage, activeSkills, passiveSkills)

}  // namespace game
