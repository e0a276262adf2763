/*
 * Declares the skill tree model for characters, a specialisation of SkillTreeModelBase. The
 * private overrides are hooks that tell the base which skills a character has, whether a skill is
 * its own and whether its tree is open.
 */
#pragma once
#include "game/metagame/heroes/Character.h"
#include "game/metagame/skills/ICharacterSkillTreeModel.h"
#include "game/metagame/skills/SkillTreeModelBase.h"

namespace game {

class ICharacterSkillConfiguration;

class CharacterSkillTreeModel final : public SkillTreeModelBase<Character, ICharacterSkillTreeModel> {
public:
    explicit CharacterSkillTreeModel(ICharacterSkillConfiguration* characterSkillConfiguration);
    bool CanObtainSkill(const Character& character, SkillId skillId) override;  // false if it belongs to no hero

private:
    std::vector<SkillId> GetAllSkillIds(const Character& character) const override;
    bool Owns(const Character& character, SkillId skillId) const override;
    // The tree opens with the character itself: until the character is obtained, this is false.
    bool IsOpen(const Character& character) const override { return character.IsObtained(); }

    // Held by reference and not owned, so the configuration must outlive the model.
    ICharacterSkillConfiguration& _characterSkillConfiguration;
};

}  // namespace game
