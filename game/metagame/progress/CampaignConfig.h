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
/// The cases in the order in which they are shown; after the last one, a random one is chosen.
struct CampaignCaseRewardSetConfig : ListScriptableObject<CampaignCaseRewardConfig> {
    /// Fresh copies of the contents of the case with this number, counting from 1.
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
