/*
 * Exposes the two thresholds of the good performance event, both read from the analytics section
 * of the game config.
 */
#include "game/Velmora/Common/Metagame/Configuration/GoodPerformanceDetectedEventConfiguration.h"

#include "game/Infrastructure/Installers/Binding.h"
#include "game/Velmora/Common/Metagame/Configuration/Data/AnalyticsConfig.h"
#include "game/Velmora/Common/Metagame/Configuration/Data/GameConfig.h"

namespace game {

BINDING(GoodPerformanceDetectedEventConfiguration) {
    builder.BindInterfacesTo<GoodPerformanceDetectedEventConfiguration>();
}

// Analytics is reached through a pointer, so that section must be present in the config before
// either getter is called.
int GoodPerformanceDetectedEventConfiguration::CampaignLevel() const {
    return Config().Analytics->GoodPerformanceDetectedEventConfig.CampignLevel;
}
int GoodPerformanceDetectedEventConfiguration::SlowFrameRatioMax() const {
    return Config().Analytics->GoodPerformanceDetectedEventConfig.SlowFramRatioMax;
}

}  // namespace game
