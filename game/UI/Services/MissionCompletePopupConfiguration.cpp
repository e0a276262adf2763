/*
 * Describes the mission popup timings and finds those of an activity type.
 */
#include "game/UI/Services/MissionCompletePopupConfiguration.h"

#include "engine/base/Errors.h"

namespace game {

DESCRIBE(MissionStatusPopupConfig, ShowDuration, HideDuration, VisibilityDuration)
DESCRIBE(MissionCompletePopupConfiguration, Configs)

const MissionStatusPopupConfig& MissionCompletePopupConfiguration::Get(GameplayActivityType activityType) const {
    const MissionStatusPopupConfig* config = Configs.Find(activityType);
    // A missing entry is an error and not a default, so each activity type that is asked for needs
    // its own entry in Configs.
    if (config == nullptr) throw KeyNotFoundError("There is no completion popup for this kind of activity");
    return *config;
}

}  // namespace game
