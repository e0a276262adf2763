/*
 * Pairs a skill, checked for null, with whether it is unlocked, a flag fixed at construction.
 */
#pragma once
#include <memory>

#include "game/common/AssertUtils.h"

namespace game {

class Skill;

/// A place in a skill tree.
class SkillSlot {
public:
    SkillSlot(std::shared_ptr<game::Skill> skill, bool isUnlocked)
        : _skill(AssertUtils::NotNull(skill, "skill")), _isUnlocked(isUnlocked) {}
    // This method hides the class name within the class, hence the game:: prefix on the type.
    const std::shared_ptr<game::Skill>& Skill() const { return _skill; }
    bool IsUnlocked() const { return _isUnlocked; }

private:
    std::shared_ptr<game::Skill> _skill;
    bool _isUnlocked;
};

}  // namespace game
