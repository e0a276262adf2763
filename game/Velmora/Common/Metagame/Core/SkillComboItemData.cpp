/*
 * Describes SkillComboItemData through DESCRIBE, naming four of its fields.
 */
#include "game/Velmora/Common/Metagame/Core/SkillComboItemData.h"

namespace game {

DESCRIBE(SkillComboItemData, Type, IconId, Count, UseCounter)

}  // namespace game
