/*
 * Lists the described fields of the campaign configs and picks the contents of a case by its
 * number.
 */
#include "game/metagame/progress/CampaignConfig.h"

#include "game/common/EnumerableExtensions.h"

namespace game {

DESCRIBE(CampaignCaseRewardConfig, Rewards)
DESCRIBE(CampaignCaseRewardSetConfig, Items)
DESCRIBE(CampaignConfig, CaseRewardSet, BossCaseRewardSet, LevelsDatabaseId)
DESCRIBE(SideMissionMetaConfig, CaseRewardSet, ShowInterstitialFromCampaignLevel)
DESCRIBE(DailyRewardConfig, DailyReward, CharacterPartsMultiplier)

std::vector<ContentItem> CampaignCaseRewardSetConfig::GetReward(int shownCount, IRandomService* randomService) const {
    // Of 3 cases, number 1 takes index 0, number 3 takes index 2 and number 4 a random one. The
    // number must be at least 1, as the index is one less.
    const CampaignCaseRewardConfig* reward = Count() < shownCount
                                                 ? EnumerableExtensions::SelectRandom(Items, randomService)
                                                 : &(*this)[static_cast<std::size_t>(shownCount - 1)];
    std::vector<ContentItem> contents;
    // A null choice gives an empty reward, not an error.
    if (reward == nullptr) return contents;
    for (const ContentItem& item : reward->Rewards) contents.push_back(item.Clone());
    return contents;
}

}  // namespace game
