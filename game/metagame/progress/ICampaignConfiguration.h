#pragma once
#include <string>
#include <vector>

namespace game {

class IRandomService;
struct ContentItem;

class ICampaignConfiguration {
public:
    virtual ~ICampaignConfiguration() = default;
    virtual const std::string& LevelsDatabaseId() const = 0;
    virtual std::vector<ContentItem> GetCaseReward(
        int campaignLevel, int metaGameShownCount, bool isBossLevel,
        IRandomService* randomService) const = 0;  // contents of the case with this number
};

}  // namespace game
