/*
 * Describes the progression types and finds a level's config by its number.
 */
#include "game/metagame/districts/ProgressionConfig.h"

#include "game/metagame/configuration/ConfigurationLookup.h"

namespace game {

DESCRIBE(ProgressionCounterExperienceRewardConfig, ProgressionCounterId, ExperienceReward)
DESCRIBE(ProgressionLevelConfig, _level, _experienceRequired, _localizedMainRewardLabelKey, _mainRewardContent,
         _localizedAlternateRewardLabelKey, _alternateRewardContent, _isHighlighted, _isAdWatch, _rewardItemIconScale)
DESCRIBE(ProgressionConfig, CampaignLevelRequiredForExperienceReward, CounterExperienceRewards, Levels)

const ProgressionLevelConfig& ProgressionConfig::GetLevelConfig(int level) const {
    // Compares level numbers, not positions, so the first entry need not be level 0. The last two
    // arguments fill the message, as in "Can't find ProgressionLevelConfig with level 7".
    return FindSingle(
        Levels, [&](const auto& entry) { return entry.Level() == level; }, "Can't find {0} with level {1}",
        "ProgressionLevelConfig", level);
}

}  // namespace game
