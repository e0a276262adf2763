/*
 * Lists the fields of the unlock sequence structs by name, so renaming a field there means
 * renaming it here.
 */
#include "game/metagame/heroes/CharacterUnlockSequenceConfig.h"

namespace game {

DESCRIBE(CharacterUnlockSequenceItemConfig, CharacterId, CampaignLevelRequired, CharacterPartsRequired,
         CharacterPartsLevelReward, BoostPercent)
DESCRIBE(CharacterUnlockSequenceConfig, Id, Sequence)
DESCRIBE(CharacterUnlockSequenceSetConfig, Items, DefaultSequenceId)

}  // namespace game
