/*
 * Declares a read-only view of the side mission part of the game configuration.
 */
#pragma once
#include "engine/container/Implements.h"
#include "game/metagame/configuration/ConfigurationReader.h"
#include "game/metagame/progress/ISideMissionMetaConfiguration.h"

namespace game {

// ConfigurationReader is a private base, as a class inherits privately by default, so callers of
// this class cannot reach Config through it.
class SideMissionMetaConfiguration final : public Implements<ISideMissionMetaConfiguration>, ConfigurationReader {
public:
    explicit SideMissionMetaConfiguration(IGameConfigProvider* gameConfigProvider)
        : ConfigurationReader(gameConfigProvider) {}

    std::vector<ContentItem> GetCaseReward(int metaGameShownCount) const override;
    int ShowInterstitialFromCampaignLevel() const override;
};

}  // namespace game
