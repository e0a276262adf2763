/*
 * Lists the analytics fields for their type descriptions; the names must match the header,
 * CampignLevel and SlowFramRatioMax included.
 */
#include "game/metagame/configuration/data/AnalyticsConfig.h"

namespace game {

DESCRIBE(GoodPerformanceDetectedEventConfig, CampignLevel, SlowFramRatioMax)
DESCRIBE(AnalyticsConfig, GoodPerformanceDetectedEventConfig)
DESCRIBE(PlayerSkillsAnalyticConfig, IsEnabled, SkillKeys)
DESCRIBE(UiInputAnalyticConfig, IsEnabled, ButtonNames)

}  // namespace game
