/*
 * Gives the event's two values through an interface that hides their place in the config.
 */
#pragma once

namespace game {

class IGoodPerformanceDetectedEventConfiguration {
public:
    virtual ~IGoodPerformanceDetectedEventConfiguration() = default;
    virtual int CampaignLevel() const = 0;
    virtual int SlowFrameRatioMax() const = 0;  // %
};

}  // namespace game
