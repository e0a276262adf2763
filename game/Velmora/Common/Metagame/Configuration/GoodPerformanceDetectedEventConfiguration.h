/*
 * Declares the config-backed source of the limits for the good performance event.
 */
#pragma once
#include "engine/container/Implements.h"
#include "game/Velmora/Common/Metagame/Configuration/ConfigurationReader.h"
#include "game/Velmora/Common/Metagame/Configuration/IGoodPerformanceDetectedEventConfiguration.h"

namespace game {

// The interface is a public base and ConfigurationReader a private one, so the raw config stays
// out of reach of callers.
class GoodPerformanceDetectedEventConfiguration final : public Implements<IGoodPerformanceDetectedEventConfiguration>,
                                                        ConfigurationReader {
public:
    explicit GoodPerformanceDetectedEventConfiguration(IGameConfigProvider* gameConfigProvider)
        : ConfigurationReader(gameConfigProvider) {}

    int CampaignLevel() const override;
    int SlowFrameRatioMax() const override;
};

}  // namespace game
