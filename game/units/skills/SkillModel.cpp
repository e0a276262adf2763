/*
 * Describes the two fields that all skill models share.
 */
#include "game/units/skills/SkillModel.h"

namespace game {

DESCRIBE(SkillModel, key, skillFamily)

}  // namespace game
