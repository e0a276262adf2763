#include "game/Units/CoreUnit/Skills/SkillsList.h"

#include "game/Units/CoreUnit/Skills/ActiveSkillModel.h"
#include "game/Units/CoreUnit/Skills/PassiveSkillModel.h"

namespace game {

DESCRIBE(ActiveSkillContainer, skillModel)
DESCRIBE(SkillsList, activeSkills, passiveSkills)
DESCRIBE(SkillsStorage, activeSkills, passiveSkills)

}  // namespace game
