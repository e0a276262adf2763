#pragma once
#include <memory>
#include <optional>
#include <span>
#include <string>
#include <vector>

#include "engine/base/OrderedMap.h"
#include "engine/base/Type.h"
#include "engine/base/Vector.h"
#include "game/common/effects/EffectSelector.h"
#include "game/units/animator/HitBoxType.h"

namespace game {
using namespace engine;

class AbstractAttackModificatorData;
class IAttackModificator;

/// How one part of the body changes a hit.
struct HitBoxConfig {
    std::span<const std::shared_ptr<IAttackModificator>> DamageModificators() const;

    std::vector<std::shared_ptr<AbstractAttackModificatorData>> DamageModificatorConfigs;

private:
    mutable std::vector<std::shared_ptr<IAttackModificator>> _damageModificators;

    DESCRIBED(HitBoxConfig)
};

struct SideBasedAnimation {
    std::vector<int> deathIdSet;  // one of them is picked; at least one

    DESCRIBED(SideBasedAnimation)
};

/// How people die from a hit, depending on its side.
struct HitboxAnimationConfig {
    /// The death animation for a hit from that direction. No value: keep the one already chosen.
    std::optional<int> TryGetDeathId(Vector3 unitForward, Vector3 hitDirection) const;
    static HitSide AngleToHitSide(float angle);  // -180 to 180 degrees, positive to the right

    OrderedMap<HitSide, SideBasedAnimation> sideBaseAnimationSet;

    DESCRIBED(HitboxAnimationConfig)
};

/// An asset shared by all skins. Parts that it doesn't list take hits unchanged.
struct HitBoxConfigSet {
    std::span<const std::shared_ptr<IAttackModificator>> GetAttackConfig(HitBoxType type) const;
    const std::string& GetBulletHitEffect(HitBoxType type) const;               // empty: none
    const HitboxAnimationConfig* TryGetAnimationConfig(HitBoxType type) const;  // nullptr: none

    OrderedMap<HitBoxType, HitBoxConfig> ConfigSet;
    OrderedMap<HitBoxType, EffectSelector> EffectsConfigSet;  // for bullets
    OrderedMap<HitBoxType, HitboxAnimationConfig> AnimatonConfigSet;

    DESCRIBED(HitBoxConfigSet)
};

}  // namespace game
