/*
 * Declares the progression calculations as a base class for services tied to a particular kind of
 * progression.
 */
#pragma once
#include "game/metagame/configuration/ConfigurationReader.h"
#include "game/metagame/districts/IProgressionConfiguration.h"

namespace game {

// The interface is a virtual base so that a derived service which also gets it through its own
// interface has a single copy, served by these overrides. ConfigurationReader is protected, which
// lets derived classes read the configuration too.
class ProgressionConfiguration : public virtual IProgressionConfiguration, protected ConfigurationReader {
public:
    std::vector<std::shared_ptr<IProgressionCounterConfig>> GetAllCounters(
        const ProgressionConfig& progressionConfig) const override;
    int GetMaxExperience(const ProgressionConfig& progressionConfig) const override;
    ProgressionLevelInfo GetLevelInfo(int currentExperience, const ProgressionConfig& progressionConfig) const override;
    int GetCounterExperienceReward(ProgressionCounterId progressionCounterId,
                                   const ProgressionConfig& progressionConfig) const override;
    const std::vector<ProgressionLevelConfig>& GetAllRewards(const ProgressionConfig& progressionConfig) const override;
    int GetExperienceRequired(int level, const ProgressionConfig& config) const override;

protected:
    using ConfigurationReader::ConfigurationReader;
};

}  // namespace game
