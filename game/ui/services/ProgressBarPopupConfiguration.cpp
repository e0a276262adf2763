#include "game/ui/services/ProgressBarPopupConfiguration.h"

#include "engine/base/Format.h"
#include "game/common/configs/ConfigurationException.h"

namespace game {

DESCRIBE(ProgressBarPopupConfig, icon, color, barColor1, barColor2, headerText)
DESCRIBE(ProgressBarPopupConfiguration, Configs)

const ProgressBarPopupConfig& ProgressBarPopupConfiguration::Get(GameplayActivityType activityType) const {
    const ProgressBarPopupConfig* config = Configs.Find(activityType);
    if (config == nullptr) {
        throw ConfigurationException(
            Format("ProgressBarPopupConfiguration doesn't contain config for {0}", NameOf(activityType)));
    }
    return *config;
}

}  // namespace game
