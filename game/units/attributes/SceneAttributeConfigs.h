/*
 * Holds the attributes for the player and for enemies in each configured scene, and finds them by
 * scene id behind an interface.
 */
#pragma once
#include <vector>

#include "engine/base/Type.h"
#include "engine/container/Implements.h"
#include "game/common/Ids.h"
#include "game/units/attributes/UnitAttribute.h"

namespace game {
using namespace engine;

/// The attributes given to units in a scene.
struct SceneAttributeConfig {
    // The type is qualified because the field has the same name and hides it inside the struct.
    game::SceneId SceneId;
    std::vector<UnitAttribute> Player;
    std::vector<UnitAttribute> Enemy;

    DESCRIBED(SceneAttributeConfig)
};
class ISceneAttributeConfigs {
public:
    virtual ~ISceneAttributeConfigs() = default;
    virtual const SceneAttributeConfig* GetSceneAttributeConfigBySceneId(const SceneId& sceneId) const = 0;  // or none
};
struct SceneAttributeConfigs : ISceneAttributeConfigs {
    using Implemented = InterfaceList<ISceneAttributeConfigs>;
    const SceneAttributeConfig* GetSceneAttributeConfigBySceneId(const SceneId& sceneId) const override {
        for (const SceneAttributeConfig& config : sceneAttributes) {
            // The first entry for a scene wins, and the pointer lasts only until sceneAttributes
            // changes.
            if (config.SceneId == sceneId) return &config;
        }
        return nullptr;
    }

    std::vector<SceneAttributeConfig> sceneAttributes;

    DESCRIBED(SceneAttributeConfigs)
};

}  // namespace game
