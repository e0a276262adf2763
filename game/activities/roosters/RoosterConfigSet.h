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
    int damage = 0;            // of one blow
    int health = 0;            // at first
    int attackChance = 0;      // percent, when the computer plays it
    int dodgeChance = 0;       // percent, when the computer plays it
    float attackDistance = 0;  // m

    DESCRIBED(RoosterConfig)
};
struct RoosterConfigSet {
    const RoosterConfig* GetConfig(std::string_view id) const;  // nullptr: none

    std::vector<RoosterConfig> roosterConfigs;

    DESCRIBED(RoosterConfigSet)
};

}  // namespace game
