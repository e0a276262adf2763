#pragma once
#include <span>
#include <string>
#include <string_view>
#include <vector>

#include "engine/base/Type.h"

namespace game {
using namespace engine;

struct ActiveSkillModel;

/// Skills that are tried in a random order, which then goes round.
struct RandomSkillsSequence {
    const std::vector<const ActiveSkillModel*>& Sequence() const;  // as it stands now
    void MoveForward() const;                                      // the last one comes first

    std::vector<const ActiveSkillModel*> sequence;

private:
    mutable std::vector<const ActiveSkillModel*> _skills;

    DESCRIBED(RandomSkillsSequence)
};
struct SkillUsageSequence {
    std::vector<const ActiveSkillModel*> Sequence() const;    // the order in which they are tried now
    void SkillExecuted(const ActiveSkillModel* model) const;  // the next time another one comes first

    std::string skillFamily;
    std::vector<RandomSkillsSequence> randomSequence;
    std::vector<const ActiveSkillModel*> sequence;  // the fixed order, after the random ones

    DESCRIBED(SkillUsageSequence)
};
struct SkillSequenceRule {
    const ActiveSkillModel* skill = nullptr;                   // the running one
    std::vector<const ActiveSkillModel*> nextAvailableSkills;  // in order of priority

    DESCRIBED(SkillSequenceRule)
};
struct ActiveSkillsUsageSequence {
    const SkillUsageSequence* FindSequence(std::string_view familyName) const;  // nullptr: none
    std::span<const ActiveSkillModel* const> GetNextSkillsInSequence(std::string_view runningSkillKey) const;
    std::span<const ActiveSkillModel* const> GetSkillsForInterruption(std::string_view runningSkillKey) const;

    std::vector<SkillUsageSequence> skillsExecutionOrderByFamily;
    std::vector<SkillSequenceRule> skillRunsAsSequence;  // what may follow a running skill
    std::vector<SkillSequenceRule> skillInterruptors;    // what may interrupt it

    DESCRIBED(ActiveSkillsUsageSequence)
};

}  // namespace game
