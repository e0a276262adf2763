/*
 * Supplies the side mission case reward and the campaign level setting for interstitials.
 */
#include "game/Velmora/Common/Metagame/Configuration/SideMissionMetaConfiguration.h"

#include "game/Infrastructure/Installers/Binding.h"
#include "game/Velmora/Common/Metagame/Configuration/Data/CampaignConfig.h"
#include "game/Velmora/Common/Metagame/Configuration/Data/GameConfig.h"
#include "game/Velmora/Common/Metagame/Utils/RandomServiceProvider.h"

namespace game {

BINDING(SideMissionMetaConfiguration) { builder.BindInterfacesTo<SideMissionMetaConfiguration>(); }

// The reward set makes the choice from the number of times shown and the default random service,
// so do not rely on two calls with the same count giving equal rewards.
std::vector<ContentItem> SideMissionMetaConfiguration::GetCaseReward(int metaGameShownCount) const {
    return Config().SideMissionMetaConfig->CaseRewardSet->GetReward(metaGameShownCount,
                                                                    RandomServiceProvider::GetDefault());
}
int SideMissionMetaConfiguration::ShowInterstitialFromCampaignLevel() const {
    return Config().SideMissionMetaConfig->ShowInterstitialFromCampaignLevel;
}

}  // namespace game
