/*
 * Declares queries on a gadget's skill tree: flat lists, a check for one skill, and slots for
 * walking down from the roots. Slots carry the unlocked flag next to the skill, while the lists
 * hold bare skills.
 */
#pragma once
#include <memory>
#include <vector>

#include "game/metagame/skills/SkillSlot.h"

namespace game {

class Gadget;
struct SkillId;

/// Which skills lead to which.
class IGadgetSkillTreeModel {
public:
    virtual ~IGadgetSkillTreeModel() = default;
    virtual std::vector<std::shared_ptr<Skill>> GetAllSkills(const Gadget& gadget) = 0;
    virtual std::vector<std::shared_ptr<Skill>> GetUnlockedSkills(const Gadget& gadget) = 0;
    virtual bool CanObtainSkill(const Gadget& gadget, SkillId skillId) = 0;
    virtual std::vector<SkillSlot> GetRootSkills(const Gadget& gadget) = 0;
    virtual std::vector<SkillSlot> GetChildSkills(const Gadget& gadget, SkillId skillId) = 0;
};

}  // namespace game
