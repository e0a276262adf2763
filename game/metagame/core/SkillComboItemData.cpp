/*
 * Describes the fields of a skill's input step to the engine.
 */
#include "game/metagame/core/SkillComboItemData.h"

namespace game {

DESCRIBE(SkillComboItemData, Type, IconId, Count, UseCounter)

}  // namespace game
