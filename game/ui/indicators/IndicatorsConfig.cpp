#include "game/ui/indicators/IndicatorsConfig.h"

namespace game {

DESCRIBE(IndicatorSettings, Type, Icon, IconSize, ShowArrow, IconColor, ArrowColor, ShowIconOffScreen)
DESCRIBE(IndicatorsConfig, IndicatorSettingsList)

}  // namespace game
