/*
 * Defines calculations on a progression that is passed in with each call, so one service can work
 * for many progressions.
 */
#pragma once
#include <memory>
#include <vector>

#include "game/metagame/core/Progression.h"

namespace game {

class IProgressionCounterConfig;
class ProgressionLevelConfig;
struct ProgressionConfig;

/// Levels, rewards and counters of a given progression.
class IProgressionConfiguration {
public:
    virtual ~IProgressionConfiguration() = default;
    // One counter for each configured reward entry, in the same order.
    virtual std::vector<std::shared_ptr<IProgressionCounterConfig>> GetAllCounters(
        const ProgressionConfig& progressionConfig) const = 0;
    // The total experience that the last level requires.
    virtual int GetMaxExperience(const ProgressionConfig& progressionConfig) const = 0;
    // Takes the total experience and returns the level with the progress made since it was
    // reached.
    virtual ProgressionLevelInfo GetLevelInfo(int currentExperience,
                                              const ProgressionConfig& progressionConfig) const = 0;
    virtual int GetCounterExperienceReward(ProgressionCounterId progressionCounterId,
                                           const ProgressionConfig& progressionConfig) const = 0;
    virtual const std::vector<ProgressionLevelConfig>& GetAllRewards(
        const ProgressionConfig& progressionConfig) const = 0;
    // The total needed for the level, not the step from the level before.
    virtual int GetExperienceRequired(int level, const ProgressionConfig& config) const = 0;
};

}  // namespace game
