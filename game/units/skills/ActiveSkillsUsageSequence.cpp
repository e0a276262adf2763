#include "game/units/skills/ActiveSkillsUsageSequence.h"

#include <algorithm>

#include "game/common/ListUtility.h"
#include "game/units/skills/ActiveSkillModel.h"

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

const std::vector<const ActiveSkillModel*>& RandomSkillsSequence::Sequence() const {
    if (_skills.empty()) {
        _skills = sequence;
        ListUtility::Shuffle(_skills);
    }
    return _skills;
}

void RandomSkillsSequence::MoveForward() const {
    if (_skills.empty()) _skills = sequence;
    ListUtility::MoveForward(_skills, 1);
}

std::vector<const ActiveSkillModel*> SkillUsageSequence::Sequence() const {
    std::vector<const ActiveSkillModel*> all;
    for (const RandomSkillsSequence& random : randomSequence) {
        all.insert(all.end(), random.Sequence().begin(), random.Sequence().end());
    }
    all.insert(all.end(), sequence.begin(), sequence.end());
    return all;
}

void SkillUsageSequence::SkillExecuted(const ActiveSkillModel* model) const {
    for (const RandomSkillsSequence& random : randomSequence) {
        const auto& order = random.Sequence();
        if (std::find(order.begin(), order.end(), model) == order.end()) continue;
        random.MoveForward();
        return;
    }
}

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
