/*
 * Describes the look of progress bar popups and finds the one for an activity type.
 */
#include "game/UI/Services/ProgressBarPopupConfiguration.h"

#include "engine/base/Errors.h"

namespace game {

DESCRIBE(ProgressBarPopupConfig, icon, color, barColor1, barColor2, headerText)
DESCRIBE(ProgressBarPopupConfiguration, Configs)

const ProgressBarPopupConfig& ProgressBarPopupConfiguration::Get(GameplayActivityType activityType) const {
    const ProgressBarPopupConfig* config = Configs.Find(activityType);
    // Throws instead of returning null, so callers can use the reference without a check, but the
    // type must be configured.
    if (config == nullptr) throw KeyNotFoundError("There is no progress bar for this kind of activity");
    return *config;
}

}  // namespace game
