/*
 * Turns an owner's stored skill states into skills through the factory and records added skills in
 * the owner's own state. Reading goes over the states that the derived class lists, while adding
 * writes to the own list.
 */
#include "game/metagame/skills/SkillOwner.h"

#include <algorithm>

#include "game/metagame/skills/ISkillFactory.h"
#include "game/metagame/skills/Skill.h"
#include "game/metagame/state/CharacterStates.h"

namespace game {

SkillOwner::SkillOwner(std::shared_ptr<SkillOwnerState> state, ISkillFactory* skillFactory)
    : _state(AssertUtils::NotNull(state, "state")), _skillFactory(AssertUtils::NotNull(skillFactory, "skillFactory")) {}

std::vector<std::shared_ptr<Skill>> SkillOwner::Skills() const {
    std::vector<std::shared_ptr<Skill>> skills;
    for (const auto& state : AllSkillStates()) {
        // The factory throws for an id it can't find in a configuration, so such states are passed
        // over and stay in the save.
        if (_skillFactory.Knows(state->Id)) skills.push_back(_skillFactory.Create(state));
    }
    return skills;
}

std::shared_ptr<Skill> SkillOwner::FindSkill(SkillId skillId) const {
    AssertUtils::NotEmpty(skillId, "skillId");
    if (!_skillFactory.Knows(skillId)) return nullptr;
    for (const auto& state : AllSkillStates()) {
        if (state->Id == skillId) return _skillFactory.Create(state);
    }
    return nullptr;
}

std::shared_ptr<Skill> SkillOwner::FindOrCreateNotObtainedSkill(SkillId skillId) const {
    std::shared_ptr<Skill> skill = FindSkill(skillId);
    // The created skill isn't added to the owner's state, so looking at it doesn't grant it.
    return skill != nullptr ? skill : _skillFactory.CreateNotObtained(skillId);
}

std::shared_ptr<Skill> SkillOwner::AddSkill(SkillId skillId, int level) {
    std::shared_ptr<Skill> skill = FindSkill(skillId);
    if (skill == nullptr) {
        skill = _skillFactory.Create(skillId, level);
    } else {
        // Adding at level 1 a skill that is at 3 leaves it at 3.
        skill->State()->Level = std::max(skill->Level(), level);
    }
    auto isOwn = [&](const auto& state) { return state->Id == skillId; };
    // The skill may have been found outside the own list, so that list is checked separately to
    // avoid a duplicate. Storing the skill's own state, not a copy, lets later level-ups reach the
    // save.
    if (std::none_of(_state->Skills.begin(), _state->Skills.end(), isOwn)) _state->Skills.push_back(skill->State());
    return skill;
}

}  // namespace game
