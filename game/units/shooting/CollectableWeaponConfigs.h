#pragma once
#include <vector>

#include "engine/base/Type.h"
#include "engine/base/Vector.h"
#include "game/common/Ids.h"

namespace engine {
class SceneObject;
}

namespace game {
using namespace engine;

/// How a weapon looks while it lies around to be picked up.
struct CollectableWeaponConfig {
    game::WeaponId WeaponId;
    const SceneObject* CollectableWeaponPrefab = nullptr;
    Vector3 WeaponScale{1};
    Vector3 WeaponRotationOffset{0};  // degrees
    Vector3 GlowScale{1.5f};

    DESCRIBED(CollectableWeaponConfig)
};
struct CollectableWeaponConfigs {
    using ListItem = CollectableWeaponConfig;
    /// Throws if the weapon is missing or listed twice.
    const CollectableWeaponConfig& GetCollectableWeaponPrefab(const WeaponId& weaponId) const;

    std::vector<CollectableWeaponConfig> Items;

    DESCRIBED(CollectableWeaponConfigs)
};

}  // namespace game
