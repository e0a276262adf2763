#include "game/Velmora/Common/Metagame/Configuration/CampaignConfiguration.h"

#include "game/Infrastructure/Installers/Binding.h"
#include "game/Velmora/Common/Metagame/Configuration/Data/CampaignConfig.h"
#include "game/Velmora/Common/Metagame/Configuration/Data/GameConfig.h"

namespace game {

BINDING(CampaignConfiguration) { builder.BindInterfacesTo<CampaignConfiguration>(); }

const std::string& CampaignConfiguration::LevelsDatabaseId() const { return Config().Campaign->LevelsDatabaseId; }
std::vector<ContentItem> CampaignConfiguration::GetCaseReward(int /*campaignLevel*/, int metaGameShownCount,
                                                              bool isBossLevel, IRandomService* randomService) const {
    AssertUtils::IsValidArg(metaGameShownCount > 0, "metaGameShownCount");
    const CampaignConfig& config = *Config().Campaign;
    return (isBossLevel ? config.BossCaseRewardSet : config.CaseRewardSet)
        ->GetReward(metaGameShownCount, randomService);
}

}  // namespace game
