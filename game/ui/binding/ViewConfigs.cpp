/*
 * Describes the list of template names in each of the view configs.
 */
#include "game/ui/binding/ViewConfigs.h"

namespace game {

DESCRIBE(ScreensConfig, screens)
DESCRIBE(PopupsConfig, popups)
DESCRIBE(ComponentsConfig, components)

}  // namespace game
