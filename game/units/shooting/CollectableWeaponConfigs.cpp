/*
 * Looks up how a weapon is shown as a pickup, by its id, and insists on exactly one entry for it.
 */
#include "game/units/shooting/CollectableWeaponConfigs.h"

#include "engine/base/Errors.h"
#include "engine/base/Format.h"
#include "engine/scene/SceneObject.h"

namespace game {

DESCRIBE(CollectableWeaponConfig, WeaponId, CollectableWeaponPrefab, WeaponScale, WeaponRotationOffset, GlowScale)
DESCRIBE(CollectableWeaponConfigs, Items)

const CollectableWeaponConfig& CollectableWeaponConfigs::GetCollectableWeaponPrefab(const WeaponId& weaponId) const {
    const CollectableWeaponConfig* found = nullptr;
    for (const CollectableWeaponConfig& config : Items) {
        // The search goes on after a match, since only a full pass reveals a second entry.
        if (config.WeaponId != weaponId) continue;
        if (found != nullptr) throw InvalidOperationError(Format("Weapon {0} is listed twice", weaponId.Text()));
        found = &config;
    }
    if (found == nullptr) throw InvalidOperationError(Format("No weapon {0} can be picked up", weaponId.Text()));
    // Refers into Items, so it is valid only until that list changes.
    return *found;
}

}  // namespace game
