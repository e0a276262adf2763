/*
 * Declares queries on a character's skill tree: flat lists, a check for one skill, and slots for
 * walking down from the roots. The character is passed to each call, so the caller need not bind a
 * model to it.
 */
#pragma once
#include <memory>
#include <vector>

#include "game/metagame/skills/SkillSlot.h"

namespace game {

class Character;
struct SkillId;

/// Which skills lead to which.
class ICharacterSkillTreeModel {
public:
    virtual ~ICharacterSkillTreeModel() = default;
    virtual std::vector<std::shared_ptr<Skill>> GetAllSkills(const Character& character) = 0;
    virtual std::vector<std::shared_ptr<Skill>> GetUnlockedSkills(const Character& character) = 0;
    virtual bool CanObtainSkill(const Character& character, SkillId skillId) = 0;
    virtual std::vector<SkillSlot> GetRootSkills(const Character& character) = 0;
    virtual std::vector<SkillSlot> GetChildSkills(const Character& character, SkillId skillId) = 0;
};

}  // namespace game
