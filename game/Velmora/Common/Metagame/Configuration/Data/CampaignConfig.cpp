#include "game/Velmora/Common/Metagame/Configuration/Data/CampaignConfig.h"

namespace game {

DESCRIBE(CampaignCaseRewardConfig, Rewards)
DESCRIBE(CampaignCaseRewardSetConfig, Items)
DESCRIBE(CampaignConfig, CaseRewardSet, BossCaseRewardSet, LevelsDatabaseId)
DESCRIBE(SideMissionMetaConfig, CaseRewardSet, ShowInterstitialFromCampaignLevel)
DESCRIBE(DailyRewardConfig, DailyReward, CharacterPartsMultiplier)

}  // namespace game
