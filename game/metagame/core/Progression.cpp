/*
 * Turns a level's configured reward into the one a screen shows, choosing between the main and the
 * alternate reward.
 */
#include "game/metagame/core/Progression.h"

namespace game {

ProgressionReward ProgressionReward::FromInfo(std::string progressionId, const IProgressionRewardInfo& rewardInfo,
                                              bool useAlternateReward) {
    // Tested apart from the content: an alternate reward with content but no label appears under
    // the main label.
    bool hasLabel = useAlternateReward && rewardInfo.LocalizedAlternateRewardLabelKey() != LocalizationId{};
    bool hasContent = useAlternateReward && rewardInfo.AlternateRewardContent().Content != nullptr;
    ProgressionReward reward;
    reward.ProgressionId = std::move(progressionId);
    reward.Level = rewardInfo.Level();
    reward.LocalizedRewardLabelKey =
        hasLabel ? rewardInfo.LocalizedAlternateRewardLabelKey() : rewardInfo.LocalizedMainRewardLabelKey();
    reward.RewardContent = hasContent ? rewardInfo.AlternateRewardContent() : rewardInfo.MainRewardContent();
    reward.IsAdWatch = rewardInfo.IsAdWatch();
    reward.RewardItemIconScale = rewardInfo.RewardItemIconScale();
    // Asking for the alternate drops the highlight, even if label and content both fall back to
    // the main reward.
    reward.IsHighlighted = rewardInfo.IsHighlighted() && !useAlternateReward;
    return reward;
}

}  // namespace game
