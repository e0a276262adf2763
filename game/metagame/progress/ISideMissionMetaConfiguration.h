/*
 * Supplies side mission settings: the case reward for a given show count, and a campaign level
 * threshold for interstitials.
 */
#pragma once
#include <vector>

namespace game {

struct ContentItem;

class ISideMissionMetaConfiguration {
public:
    virtual ~ISideMissionMetaConfiguration() = default;
    virtual std::vector<ContentItem> GetCaseReward(int metaGameShownCount) const = 0;
    virtual int ShowInterstitialFromCampaignLevel() const = 0;
};

}  // namespace game
