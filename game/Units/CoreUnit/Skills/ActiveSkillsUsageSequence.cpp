#include "game/Units/CoreUnit/Skills/ActiveSkillsUsageSequence.h"

#include "game/Units/CoreUnit/Skills/ActiveSkillModel.h"

namespace game {

DESCRIBE(RandomSkillsSequence, sequence)
DESCRIBE(SkillUsageSequence, skillFamily, randomSequence, sequence)
DESCRIBE(SkillSequenceRule, skill, nextAvailableSkills)
DESCRIBE(ActiveSkillsUsageSequence, skillsExecutionOrderByFamily, skillRunsAsSequence, skillInterruptors)

namespace {

std::span<const ActiveSkillModel* const> Find(const std::vector<SkillSequenceRule>& rules, std::string_view key) {
    for (const SkillSequenceRule& rule : rules) {
        if (rule.skill != nullptr && rule.skill->SkillKey() == key) return rule.nextAvailableSkills;
    }
    return {};
}

}  // namespace

const SkillUsageSequence* ActiveSkillsUsageSequence::FindSequence(std::string_view familyName) const {
    for (const SkillUsageSequence& sequence : skillsExecutionOrderByFamily) {
        if (sequence.skillFamily == familyName) return &sequence;
    }
    return nullptr;
}

std::span<const ActiveSkillModel* const> ActiveSkillsUsageSequence::GetNextSkillsInSequence(
    std::string_view runningSkillKey) const {
    return Find(skillRunsAsSequence, runningSkillKey);
}

std::span<const ActiveSkillModel* const> ActiveSkillsUsageSequence::GetSkillsForInterruption(
    std::string_view runningSkillKey) const {
    return Find(skillInterruptors, runningSkillKey);
}

}  // namespace game
