#include "game/ui/services/MissionCompletePopupConfiguration.h"

#include "engine/base/Format.h"
#include "game/common/configs/ConfigurationException.h"

namespace game {

DESCRIBE(MissionStatusPopupConfig, ShowDuration, HideDuration, VisibilityDuration)
DESCRIBE(MissionCompletePopupConfiguration, Configs)

const MissionStatusPopupConfig& MissionCompletePopupConfiguration::Get(GameplayActivityType activityType) const {
    const MissionStatusPopupConfig* config = Configs.Find(activityType);
    if (config == nullptr) {
        throw ConfigurationException(
            Format("MissionStatusPopupConfiguration doesn't contain config for {0}", NameOf(activityType)));
    }
    return *config;
}

}  // namespace game
