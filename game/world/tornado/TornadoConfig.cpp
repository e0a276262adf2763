#include "game/world/tornado/TornadoConfig.h"

#include "engine/scene/SceneObject.h"

namespace game {

DESCRIBE(TornadoConfig, minMaxSpeed, throwObjectForce, isImpactPlayer, grabObjectRadius, defaultDps, unitDps, playerDps,
         playerVehicleDps, playerGrabDuration, playerGrabImmuneDuration)
DESCRIBE(TornadoTemplateConfig, Id, tornadoTemplate)
DESCRIBE(TornadoConfigsSet, tornadoConfigs)

const TornadoTemplateConfig* TornadoConfigsSet::GetConfig(std::string_view id) const {
    for (const TornadoTemplateConfig& config : tornadoConfigs) {
        if (config.Id == id) {
            return &config;
        }
    }
    return tornadoConfigs.empty() ? nullptr : &tornadoConfigs.front();
}

}  // namespace game
