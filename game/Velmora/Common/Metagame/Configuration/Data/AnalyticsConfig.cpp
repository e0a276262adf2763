#include "game/Velmora/Common/Metagame/Configuration/Data/AnalyticsConfig.h"

namespace game {

DESCRIBE(GoodPerformanceDetectedEventConfig, CampignLevel, SlowFramRatioMax)
DESCRIBE(AnalyticsConfig, GoodPerformanceDetectedEventConfig)
DESCRIBE(PlayerSkillsAnalyticConfig, IsEnabled, SkillKeys)
DESCRIBE(UiInputAnalyticConfig, IsEnabled, ButtonNames)

}  // namespace game
