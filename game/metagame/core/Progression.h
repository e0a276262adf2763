#pragma once
#include <string>

#include "game/common/Ids.h"
#include "game/metagame/core/ContentItem.h"

namespace game {
using namespace engine;

/// The level reached with a given amount of experience.
struct ProgressionLevelInfo {
    int Level = 0;  // 0 before the first level
    int ExperienceInLevel = 0;
    int ExperienceForNextLevel = 0;  // 0 at the last level
    bool IsMaxLevel = false;

    bool operator==(const ProgressionLevelInfo&) const = default;
};

/// The reward of a level.
class IProgressionRewardInfo {
public:
    virtual ~IProgressionRewardInfo() = default;
    virtual int Level() const = 0;
    virtual LocalizationId LocalizedMainRewardLabelKey() const = 0;
    virtual const ContentItem& MainRewardContent() const = 0;
    virtual LocalizationId LocalizedAlternateRewardLabelKey() const = 0;
    virtual const ContentItem& AlternateRewardContent() const = 0;  // without content: none
    virtual bool IsHighlighted() const = 0;
    virtual bool IsAdWatch() const = 0;  // only given for watching an ad
    virtual float RewardItemIconScale() const = 0;
};

/// A reward as a screen shows it.
struct ProgressionReward {
    /// Label and content fall back to the main reward's independently.
    static ProgressionReward FromInfo(std::string progressionId, const IProgressionRewardInfo& rewardInfo,
                                      bool useAlternateReward);

    std::string ProgressionId;
    int Level = 0;
    LocalizationId LocalizedRewardLabelKey;
    ContentItem RewardContent;
    bool IsAdWatch = false;
    float RewardItemIconScale = 0;
    bool IsHighlighted = false;
};

}  // namespace game
