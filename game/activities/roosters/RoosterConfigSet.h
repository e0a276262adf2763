#pragma once
#include <string>
#include <string_view>
#include <vector>

#include "engine/base/Type.h"
#include "game/common/Ids.h"

namespace engine {
class SceneObject;
}

namespace game {
using namespace engine;

struct RoosterConfig {
    std::string id;
    const SceneObject* prefab = nullptr;
    LocalizationId name;
    SpriteAssetId avatar;
    int damage = 0;            // per blow
    int health = 0;            // at the start
    int attackChance = 0;      // percent, when the computer controls it
    int dodgeChance = 0;       // percent, when the computer controls it
    float attackDistance = 0;  // m

    DESCRIBED(RoosterConfig)
};
struct RoosterConfigSet {
    const RoosterConfig* GetConfig(std::string_view id) const;  // nullptr if there is none

    std::vector<RoosterConfig> roosterConfigs;

    DESCRIBED(RoosterConfigSet)
};

}  // namespace game
