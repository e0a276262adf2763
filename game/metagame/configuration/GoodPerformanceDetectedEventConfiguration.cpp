/*
 * Reads the values for one analytics event from the Analytics part of the config.
 */
#include "game/metagame/configuration/GoodPerformanceDetectedEventConfiguration.h"

#include "game/common/Binding.h"
#include "game/metagame/configuration/data/AnalyticsConfig.h"
#include "game/metagame/configuration/data/GameConfig.h"

namespace game {

BINDING(GoodPerformanceDetectedEventConfiguration) {
    builder.BindInterfacesTo<GoodPerformanceDetectedEventConfiguration>();
}

// Analytics is dereferenced without a null test, so it must be set before this is called. The
// field's spelling, CampignLevel, differs from the method's; so does SlowFramRatioMax below.
int GoodPerformanceDetectedEventConfiguration::CampaignLevel() const {
    return Config().Analytics->GoodPerformanceDetectedEventConfig.CampignLevel;
}
int GoodPerformanceDetectedEventConfiguration::SlowFrameRatioMax() const {
    return Config().Analytics->GoodPerformanceDetectedEventConfig.SlowFramRatioMax;
}

}  // namespace game
