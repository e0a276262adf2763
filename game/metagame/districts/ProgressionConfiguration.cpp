/*
 * Calculates levels, counters and rewards from a given ProgressionConfig. The counter configs come
 * from the shared set in the game configuration, while the rest is read from the argument. An
 * empty level list or a missing entry ends in an InvalidOperationError.
 */
#include "game/metagame/districts/ProgressionConfiguration.h"

#include <algorithm>

#include "engine/base/Errors.h"
#include "game/metagame/configuration/data/GameConfig.h"
#include "game/metagame/districts/ProgressionConfig.h"
#include "game/metagame/districts/ProgressionCounterConfig.h"

namespace game {

namespace {

// Guards the uses of front() and back(), which are undefined on an empty vector.
void CheckLevels(const ProgressionConfig& config) {
    if (config.Levels.empty()) throw InvalidOperationError("Sequence contains no elements");
}
// Returns a reference into the list, so the list must outlive the result.
template <class List, class Matches> auto& First(const List& list, Matches matches) {
    auto found = std::find_if(list.begin(), list.end(), matches);
    if (found == list.end()) throw InvalidOperationError("Sequence contains no matching element");
    return *found;
}

}  // namespace

std::vector<std::shared_ptr<IProgressionCounterConfig>> ProgressionConfiguration::GetAllCounters(
    const ProgressionConfig& progressionConfig) const {
    std::vector<std::shared_ptr<IProgressionCounterConfig>> counters;
    for (const auto& reward : progressionConfig.CounterExperienceRewards) {
        // Copies the shared pointer, so the result shares the config objects with the set.
        counters.push_back(Config().ProgressionCounterSet->GetProgressionCounterConfig(reward.ProgressionCounterId));
    }
    return counters;
}

int ProgressionConfiguration::GetMaxExperience(const ProgressionConfig& progressionConfig) const {
    CheckLevels(progressionConfig);
    return progressionConfig.Levels.back().ExperienceRequired();
}

ProgressionLevelInfo ProgressionConfiguration::GetLevelInfo(int currentExperience,
                                                            const ProgressionConfig& progressionConfig) const {
    const auto& levels = progressionConfig.Levels;
    // Searches from the highest level down, so the first hit is the highest level whose total has
    // been earned.
    auto current = std::find_if(levels.rbegin(), levels.rend(),
                                [&](const auto& level) { return level.ExperienceRequired() <= currentExperience; });
    // No level has been earned yet, or there are none; the check must come before front(). If the
    // first level needs 50, then 20 experience gives level 0 with 20 of 50.
    if (current == levels.rend()) {
        CheckLevels(progressionConfig);
        return {0, currentExperience, levels.front().ExperienceRequired(), false};
    }
    // The last level has nothing to progress towards, so both numbers are 0 and the flag marks the
    // maximum.
    if (current == levels.rbegin()) return {current->Level(), 0, 0, true};
    const auto& next = First(levels, [&](const auto& level) { return level.Level() == current->Level() + 1; });
    // Progress is counted from the current level's own total. With totals of 0, 100 and 250 for
    // levels 1 to 3, 130 experience gives level 2 with 30 of 150.
    return {current->Level(), currentExperience - current->ExperienceRequired(),
            next.ExperienceRequired() - current->ExperienceRequired(), false};
}

int ProgressionConfiguration::GetCounterExperienceReward(ProgressionCounterId progressionCounterId,
                                                         const ProgressionConfig& progressionConfig) const {
    AssertUtils::NotEmpty(progressionCounterId, "progressionCounterId");
    // A counter without an entry in this progression is an error, not a reward of 0.
    return First(progressionConfig.CounterExperienceRewards,
                 [&](const auto& reward) { return reward.ProgressionCounterId == progressionCounterId; })
        .ExperienceReward;
}

const std::vector<ProgressionLevelConfig>& ProgressionConfiguration::GetAllRewards(
    const ProgressionConfig& progressionConfig) const {
    // Returned by reference, so it stays valid only as long as the config passed in.
    return progressionConfig.Levels;
}

int ProgressionConfiguration::GetExperienceRequired(int level, const ProgressionConfig& config) const {
    return config.GetLevelConfig(level).ExperienceRequired();
}

}  // namespace game
