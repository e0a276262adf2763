/*
 * Declares the class that answers the event's interface from the game config. It keeps no values
 * itself: the constructor gives the provider to the private ConfigurationReader base, which the
 * getters go through.
 */
#pragma once
#include "engine/container/Implements.h"
#include "game/metagame/configuration/ConfigurationReader.h"
#include "game/metagame/configuration/IGoodPerformanceDetectedEventConfiguration.h"

namespace game {

class GoodPerformanceDetectedEventConfiguration final : public Implements<IGoodPerformanceDetectedEventConfiguration>,
                                                        ConfigurationReader {
public:
    explicit GoodPerformanceDetectedEventConfiguration(IGameConfigProvider* gameConfigProvider)
        : ConfigurationReader(gameConfigProvider) {}

    int CampaignLevel() const override;
    int SlowFrameRatioMax() const override;
};

}  // namespace game
