#include "game/metagame/state/CharacterStates.h"

namespace game {

DESCRIBE(SkillState, Id, Level)
DESCRIBE(SkillOwnerState, Skills)
DESCRIBE_DERIVED(GadgetState, SkillOwnerState, Id)
DESCRIBE(GadgetSetState, EquippedGadgets, Gadgets)
DESCRIBE(CharacterSkinState, Id)
DESCRIBE(CharacterSkinSetState, SelectedSkin, Skins)
DESCRIBE_DERIVED(CharacterState, SkillOwnerState, Id, Level, GadgetSet, SkinSet, TemporarySkills)
DESCRIBE(CharacterHealthState, Id, HealthNormalized)
DESCRIBE(CharacterSetState, SelectedCharacter, PreviousSelectedCharacter, CharacterHealthSet, Characters,
         TemporaryCharacters)
DESCRIBE(HeroSquadMemberState, CharacterId)
DESCRIBE(HeroSquadState, Members)

}  // namespace game
