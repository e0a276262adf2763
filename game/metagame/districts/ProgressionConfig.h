/*
 * Holds a progression as data: how much experience a counter earns, and which total each level
 * requires and what it rewards. The two lists are linked by experience alone, as counters earn it
 * and levels compare against it.
 */
#pragma once
#include <vector>

#include "engine/base/Type.h"
#include "game/metagame/core/Progression.h"

namespace game {
using namespace engine;

struct ProgressionCounterExperienceRewardConfig {
    game::ProgressionCounterId ProgressionCounterId;
    int ExperienceReward = 0;  // each time

    DESCRIBED(ProgressionCounterExperienceRewardConfig)
};

// Screens see the reward through IProgressionRewardInfo, which is why ExperienceRequired, needed
// just for calculations, is not an override.
class ProgressionLevelConfig final : public IProgressionRewardInfo {
public:
    int Level() const override { return _level; }
    int ExperienceRequired() const { return _experienceRequired; }  // in total
    LocalizationId LocalizedMainRewardLabelKey() const override { return _localizedMainRewardLabelKey; }
    const ContentItem& MainRewardContent() const override { return _mainRewardContent; }
    LocalizationId LocalizedAlternateRewardLabelKey() const override { return _localizedAlternateRewardLabelKey; }
    const ContentItem& AlternateRewardContent() const override { return _alternateRewardContent; }
    bool IsHighlighted() const override { return _isHighlighted; }
    bool IsAdWatch() const override { return _isAdWatch; }
    float RewardItemIconScale() const override { return _rewardItemIconScale; }

private:
    int _level = 0;
    int _experienceRequired = 0;
    LocalizationId _localizedMainRewardLabelKey;
    ContentItem _mainRewardContent;
    LocalizationId _localizedAlternateRewardLabelKey;
    ContentItem _alternateRewardContent;
    bool _isHighlighted = false;
    bool _isAdWatch = false;
    // Starts at 1, which leaves the icon at its normal size.
    float _rewardItemIconScale = 1;

    DESCRIBED(ProgressionLevelConfig)
};

/// Where experience comes from, and the rewards of the levels.
struct ProgressionConfig {
    const ProgressionLevelConfig& GetLevelConfig(int level) const;

    int CampaignLevelRequiredForExperienceReward = 0;
    // Decides both which counters the progression has and their order. If an id is listed twice,
    // the first entry gives the reward.
    std::vector<ProgressionCounterExperienceRewardConfig> CounterExperienceRewards;
    // The order is relied on: the last entry supplies the maximum experience, and the level search
    // runs from the back. Level numbers must also follow one another without gaps, since the next
    // level is looked up as the current number plus one.
    std::vector<ProgressionLevelConfig> Levels;  // ascending

    DESCRIBED(ProgressionConfig)
};

}  // namespace game
