/*
 * Answers skill tree questions for a character by looking skills up in
 * ICharacterSkillConfiguration. The shared rules stay in SkillTreeModelBase, and the overrides
 * here supply the skills of a character and the owner check.
 */
#include "game/metagame/heroes/CharacterSkillTreeModel.h"

#include "game/common/Binding.h"
#include "game/metagame/skills/ICharacterSkillConfiguration.h"

namespace game {

BINDING(CharacterSkillTreeModel) { builder.Bind<ICharacterSkillTreeModel, CharacterSkillTreeModel>(); }

// The base is initialised before the members, so the null check has run by the time the pointer is
// dereferenced for the field.
CharacterSkillTreeModel::CharacterSkillTreeModel(ICharacterSkillConfiguration* characterSkillConfiguration)
    : SkillTreeModelBase(AssertUtils::NotNull(characterSkillConfiguration, "characterSkillConfiguration")),
      _characterSkillConfiguration(*characterSkillConfiguration) {}

// The lookup comes first, so a skill without a character gives false and the base check is not
// reached. The value of owner is not used, just the success of the lookup.
bool CharacterSkillTreeModel::CanObtainSkill(const Character& character, SkillId skillId) {
    AssertUtils::NotEmpty(skillId, "skillId");
    CharacterId owner;
    return _characterSkillConfiguration.TryGetCharacter(skillId, owner) &&
           SkillTreeModelBase::CanObtainSkill(character, skillId);
}

std::vector<SkillId> CharacterSkillTreeModel::GetAllSkillIds(const Character& character) const {
    return _characterSkillConfiguration.GetAllSkills(character.Id());
}
bool CharacterSkillTreeModel::Owns(const Character& character, SkillId skillId) const {
    return _characterSkillConfiguration.GetCharacter(skillId) == character.Id();
}

}  // namespace game
