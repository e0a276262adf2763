#pragma once
#include <span>
#include <string>
#include <string_view>
#include <vector>

#include "engine/base/Type.h"

namespace game {
using namespace engine;

struct ActiveSkillModel;

/// Skills that are tried in a random order, which is then rotated.
struct RandomSkillsSequence {
    const std::vector<const ActiveSkillModel*>& Sequence() const;  // the current order
    void MoveForward() const;                                      // moves the last one to the front

    std::vector<const ActiveSkillModel*> sequence;

private:
    mutable std::vector<const ActiveSkillModel*> _skills;

    DESCRIBED(RandomSkillsSequence)
};
struct SkillUsageSequence {
    std::vector<const ActiveSkillModel*> Sequence() const;    // the current order for trying them
    void SkillExecuted(const ActiveSkillModel* model) const;  // so that another one comes first next time

    std::string skillFamily;
    std::vector<RandomSkillsSequence> randomSequence;
    std::vector<const ActiveSkillModel*> sequence;  // the fixed order, tried after the random ones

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
    std::vector<SkillSequenceRule> skillRunsAsSequence;  // what can follow a running skill
    std::vector<SkillSequenceRule> skillInterruptors;    // what can interrupt it

    DESCRIBED(ActiveSkillsUsageSequence)
};

}  // namespace game
