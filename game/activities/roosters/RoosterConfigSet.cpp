#include "game/activities/roosters/RoosterConfigSet.h"

#include "engine/scene/SceneObject.h"

namespace game {

DESCRIBE(RoosterConfig, id, prefab, name, avatar, damage, health, attackChance, dodgeChance, attackDistance)
DESCRIBE(RoosterConfigSet, roosterConfigs)

const RoosterConfig* RoosterConfigSet::GetConfig(std::string_view id) const {
    for (const RoosterConfig& config : roosterConfigs) {
        if (config.id == id) {
            return &config;
        }
    }
    return nullptr;
}

}  // namespace game
