/*
 * Describes the fields of the skin unlocker configs through the DESCRIBE macros. Derived types
 * name their base and list just their own fields, so a field added to a class needs adding here
 * too.
 */
#include "game/metagame/heroes/CharacterSkinUnlockerConfig.h"

#include "game/metagame/districts/GoalConfig.h"

namespace game {

DESCRIBE(CharacterSkinUnlockerConfig, _characterSkinId)
DESCRIBE_DERIVED(CharacterSkinGoalUnlockerConfig, CharacterSkinUnlockerConfig, GoalIconId, GoalLocalizedDescriptionKey,
                 Goal)
DESCRIBE_DERIVED(CharacterSkinProgressionRewardUnlockerConfig, CharacterSkinUnlockerConfig, NameIconId,
                 LocalizedNameKey, LocalizedDescriptionKey)
DESCRIBE_DERIVED(CharacterSkinEmptyUnlockerConfig, CharacterSkinUnlockerConfig)
DESCRIBE(CharacterSkinUnlockerSetConfig, Items)

}  // namespace game
