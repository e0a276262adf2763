#include "game/world/sky/EnvironmentEffectConfigSet.h"

#include "engine/scene/SceneObject.h"

namespace game {

DESCRIBE(EnvironmentEffectConfig, Id, AnimationTime, FogColor, SkyBoxColor, FogStart, FogEnd, WaterHorizonColor,
         AdditionalSkyBox)
DESCRIBE(EnvironmentEffectConfigSet, DefaultConfig, EnvironmentEffectConfigs)

const EnvironmentEffectConfig* EnvironmentEffectConfigSet::Get(std::string_view id) const {
    for (const EnvironmentEffectConfig& config : EnvironmentEffectConfigs) {
        if (config.Id == id) {
            return &config;
        }
    }
    return nullptr;
}

}  // namespace game
