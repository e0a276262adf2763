/*
 * Names the screen, popup and component lists for DESCRIBE.
 */
#include "game/UI_Bindings/Configs/ViewConfigs.h"

namespace game {

DESCRIBE(ScreensConfig, screens)
DESCRIBE(PopupsConfig, popups)
DESCRIBE(ComponentsConfig, components)

}  // namespace game
