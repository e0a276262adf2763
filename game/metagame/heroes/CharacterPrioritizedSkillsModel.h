/*
 * Declares the model that suggests skills to obtain next, in a requested priority order.
 */
#pragma once
#include "engine/container/Implements.h"
#include "game/metagame/skills/ICharacterPrioritizedSkillsModel.h"

namespace game {

class Character;
class ICharacterProvider;
class ICharacterSkillTreeModel;

class CharacterPrioritizedSkillsModel final : public Implements<ICharacterPrioritizedSkillsModel> {
public:
    CharacterPrioritizedSkillsModel(ICharacterSkillTreeModel* characterSkillTreeModel,
                                    ICharacterProvider* characterProvider);

    std::vector<std::shared_ptr<Skill>> GetAvailablePrioritizedSkills(const CharacterSet& characterSet,
                                                                      SkillPriorityOrder skillPriorityOrder,
                                                                      int skillCount) override;

private:
    using Skills = std::vector<std::shared_ptr<Skill>>;
    // Keeps the order in which the skill tree lists the skills; empty for a null character.
    Skills AvailableOf(const std::shared_ptr<Character>& character) const;
    // Takes its characters from the provider, not from the CharacterSet given to the public
    // method, and sorts their skills together from the cheapest up.
    Skills CheapestOfAll() const;

    ICharacterSkillTreeModel& _characterSkillTreeModel;
    ICharacterProvider& _characterProvider;
};

}  // namespace game
