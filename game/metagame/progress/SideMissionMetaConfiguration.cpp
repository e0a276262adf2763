/*
 * Answers questions about side mission rewards and interstitials from the game configuration,
 * which is looked up anew on each call.
 */
#include "game/metagame/progress/SideMissionMetaConfiguration.h"

#include "game/common/Binding.h"
#include "game/common/random/RandomServiceProvider.h"
#include "game/metagame/configuration/data/GameConfig.h"
#include "game/metagame/progress/CampaignConfig.h"

namespace game {

BINDING(SideMissionMetaConfiguration) { builder.BindInterfacesTo<SideMissionMetaConfiguration>(); }

// The reward set gets the default random service along with the count, so a reward may differ
// between calls with the same count. Keep the result if it is needed again.
std::vector<ContentItem> SideMissionMetaConfiguration::GetCaseReward(int metaGameShownCount) const {
    return Config().SideMissionMetaConfig->CaseRewardSet->GetReward(metaGameShownCount,
                                                                    RandomServiceProvider::GetDefault());
}
int SideMissionMetaConfiguration::ShowInterstitialFromCampaignLevel() const {
    return Config().SideMissionMetaConfig->ShowInterstitialFromCampaignLevel;
}

}  // namespace game
