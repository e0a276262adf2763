/*
 * Declares read access to the campaign settings; the reader base is private, so callers reach only
 * the interface.
 */
#pragma once
#include "engine/container/Implements.h"
#include "game/metagame/configuration/ConfigurationReader.h"
#include "game/metagame/progress/ICampaignConfiguration.h"

namespace game {

class CampaignConfiguration final : public Implements<ICampaignConfiguration>, ConfigurationReader {
public:
    explicit CampaignConfiguration(IGameConfigProvider* gameConfigProvider) : ConfigurationReader(gameConfigProvider) {}

    // Refers to the text inside the config, so it is valid only as long as that config is.
    const std::string& LevelsDatabaseId() const override;
    std::vector<ContentItem> GetCaseReward(int campaignLevel, int metaGameShownCount, bool isBossLevel,
                                           IRandomService* randomService) const override;
};

}  // namespace game
