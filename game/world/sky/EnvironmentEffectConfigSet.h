#pragma once
#include <string>
#include <string_view>
#include <vector>

#include "engine/base/Color.h"
#include "engine/base/Type.h"

namespace engine {
class SceneObject;
}

namespace game {
using namespace engine;

struct EnvironmentEffectConfig {
    std::string Id;
    float AnimationTime = 1;  // seconds for the change
    Color FogColor;
    Color SkyBoxColor;
    int FogStart = 0;  // m
    int FogEnd = 0;    // m
    Color WaterHorizonColor;
    const SceneObject* AdditionalSkyBox = nullptr;  // may be missing

    DESCRIBED(EnvironmentEffectConfig)
};
struct EnvironmentEffectConfigSet {
    const EnvironmentEffectConfig* Get(std::string_view id) const;  // nullptr: none

    EnvironmentEffectConfig DefaultConfig;
    std::vector<EnvironmentEffectConfig> EnvironmentEffectConfigs;

    DESCRIBED(EnvironmentEffectConfigSet)
};

}  // namespace game
