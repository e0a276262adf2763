#include "game/Units/CoreUnit/Skills/SkillModel.h"

namespace game {

DESCRIBE(SkillModel, key, skillFamily)

}  // namespace game
