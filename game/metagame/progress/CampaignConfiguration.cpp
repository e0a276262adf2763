/*
 * Serves campaign settings from the game config; a case reward comes from the boss set or the
 * ordinary one, which then chooses the case by number.
 */
#include "game/metagame/progress/CampaignConfiguration.h"

#include "game/common/Binding.h"
#include "game/metagame/configuration/data/GameConfig.h"
#include "game/metagame/progress/CampaignConfig.h"

namespace game {

BINDING(CampaignConfiguration) { builder.BindInterfacesTo<CampaignConfiguration>(); }

const std::string& CampaignConfiguration::LevelsDatabaseId() const { return Config().Campaign->LevelsDatabaseId; }
std::vector<ContentItem> CampaignConfiguration::GetCaseReward(int /*campaignLevel*/, int metaGameShownCount,
                                                              bool isBossLevel, IRandomService* randomService) const {
    // Cases count from 1: GetReward subtracts 1 to get an index, so 0 must be stopped here.
    AssertUtils::IsValidArg(metaGameShownCount > 0, "metaGameShownCount");
    const CampaignConfig& config = *Config().Campaign;
    return (isBossLevel ? config.BossCaseRewardSet : config.CaseRewardSet)
        ->GetReward(metaGameShownCount, randomService);
}

}  // namespace game
