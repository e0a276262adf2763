/*
 * Declares the skill handling common to characters and gadgets. The derived class decides through
 * AllSkillStates which states count as the owner's, and the lookups here build on that.
 */
#pragma once
#include <memory>
#include <vector>

#include "game/common/Ids.h"

namespace game {

class ISkillFactory;
class Skill;
struct SkillOwnerState;
struct SkillState;

/// A character or a gadget, with its skills.
class SkillOwner {
public:
    virtual ~SkillOwner() = default;

    std::vector<std::shared_ptr<Skill>> Skills() const;
    // Tells whether a state is present, whatever its level.
    bool HasSkill(SkillId skillId) const { return FindSkill(skillId) != nullptr; }
    std::shared_ptr<Skill> FindSkill(SkillId skillId) const;  // nullptr: none
    std::shared_ptr<Skill> FindOrCreateNotObtainedSkill(SkillId skillId) const;
    virtual std::shared_ptr<Skill> AddSkill(SkillId skillId, int level);  // never lowers its level

protected:
    SkillOwner(std::shared_ptr<SkillOwnerState> state, ISkillFactory* skillFactory);
    // Returns shared pointers, so that the skills made from them can work on the stored states.
    virtual std::vector<std::shared_ptr<SkillState>> AllSkillStates() const = 0;

private:
    std::shared_ptr<SkillOwnerState> _state;
    ISkillFactory& _skillFactory;
};

}  // namespace game
