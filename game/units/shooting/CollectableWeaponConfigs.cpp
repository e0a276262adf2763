#include "game/units/shooting/CollectableWeaponConfigs.h"

#include "engine/base/Errors.h"
#include "engine/base/Format.h"
#include "engine/scene/SceneObject.h"

namespace game {

DESCRIBE(CollectableWeaponConfig, WeaponId, CollectableWeaponPrefab, WeaponScale, WeaponRotationOffset, GlowScale)
DESCRIBE(CollectableWeaponConfigs, Items)

const CollectableWeaponConfig& CollectableWeaponConfigs::GetCollectableWeaponPrefab(const WeaponId& weaponId) const {
    for (const CollectableWeaponConfig& config : Items) {
        if (config.WeaponId == weaponId) {
            return config;
        }
    }
    throw InvalidOperationError(Format("No weapon {0} can be picked up", weaponId.Text()));
}

}  // namespace game
