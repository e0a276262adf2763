#pragma once
#include <string>
#include <vector>

#include "game/metagame/configuration/data/ListScriptableObject.h"
#include "game/metagame/core/ContentItem.h"

namespace game {

class IRandomService;

/// What one case holds.
struct CampaignCaseRewardConfig {
    std::vector<ContentItem> Rewards;

    DESCRIBED(CampaignCaseRewardConfig)
};
/// The cases in the order in which they are shown; after the last one any may come.
struct CampaignCaseRewardSetConfig : ListScriptableObject<CampaignCaseRewardConfig> {
    /// What the case of that showing holds, from 1 on: contents of its own.
    std::vector<ContentItem> GetReward(int shownCount, IRandomService* randomService) const;

    DESCRIBED(CampaignCaseRewardSetConfig)
};

struct CampaignConfig {
    CampaignCaseRewardSetConfig* CaseRewardSet = nullptr;
    CampaignCaseRewardSetConfig* BossCaseRewardSet = nullptr;
    std::string LevelsDatabaseId;

    DESCRIBED(CampaignConfig)
};

struct SideMissionMetaConfig {
    CampaignCaseRewardSetConfig* CaseRewardSet = nullptr;
    int ShowInterstitialFromCampaignLevel = 0;

    DESCRIBED(SideMissionMetaConfig)
};

struct DailyRewardConfig {
    ContentItem DailyReward;
    float CharacterPartsMultiplier = 0;

    DESCRIBED(DailyRewardConfig)
};

}  // namespace game
