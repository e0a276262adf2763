/*
 * Looks up what a hit does by the part of the body it lands on: how its damage changes, which
 * bullet effect shows and which death animation plays. A part that isn't listed gives an empty
 * answer instead of an error. The lookups are const, but the modificators are created on first use
 * and kept in the asset, so its users share them.
 */
#include "game/units/animator/hitboxes/HitBoxConfigSet.h"

#include "engine/base/Geometry.h"
#include "game/common/random/RandomUtility.h"
#include "game/units/damage/handlers/AttackModificators.h"

namespace game {

DESCRIBE(HitBoxConfig, DamageModificatorConfigs)
DESCRIBE(SideBasedAnimation, deathIdSet)
DESCRIBE(HitboxAnimationConfig, sideBaseAnimationSet)
DESCRIBE(HitBoxConfigSet, ConfigSet, EffectsConfigSet, AnimatonConfigSet)

std::span<const std::shared_ptr<IAttackModificator>> HitBoxConfig::DamageModificators() const {
    // The cache is filled when its size differs from that of the configs. The span points into it
    // and is valid until it is filled again.
    if (_damageModificators.size() != DamageModificatorConfigs.size()) {
        _damageModificators.clear();
        for (const auto& config : DamageModificatorConfigs) _damageModificators.push_back(config->CreateModificator());
    }
    return _damageModificators;
}

std::optional<int> HitboxAnimationConfig::TryGetDeathId(Vector3 unitForward, Vector3 hitDirection) const {
    // The direction is reversed to point back at the source: a bullet flying straight at the
    // unit's front gives 0 degrees.
    const HitSide side = AngleToHitSide(SignedAngle(unitForward, -hitDirection));
    const SideBasedAnimation* ofSide = sideBaseAnimationSet.Find(side);
    // The animation for all sides counts only if no side has its own.
    if (ofSide == nullptr && sideBaseAnimationSet.Items().size() == 1) {
        ofSide = sideBaseAnimationSet.Find(HitSide::Default);
    }
    if (ofSide == nullptr) return std::nullopt;
    return RandomUtility::GetRandom(ofSide->deathIdSet);
}

HitSide HitboxAnimationConfig::AngleToHitSide(float angle) {
    // The limits belong to the sides: 45 and 135 are Right, -45 and -135 are Left. The back lies
    // around 180, where the sign flips, hence its two tests.
    if (angle > -45 && angle < 45) return HitSide::Front;
    if (angle > 135 || angle < -135) return HitSide::Back;
    return angle > 0 ? HitSide::Right : HitSide::Left;
}

std::span<const std::shared_ptr<IAttackModificator>> HitBoxConfigSet::GetAttackConfig(HitBoxType type) const {
    const HitBoxConfig* config = ConfigSet.Find(type);
    if (config == nullptr) return {};
    return config->DamageModificators();
}

const std::string& HitBoxConfigSet::GetBulletHitEffect(HitBoxType type) const {
    // Static, because the returned reference must outlive the call.
    static const std::string none;
    const EffectSelector* effect = EffectsConfigSet.Find(type);
    return effect == nullptr ? none : effect->tag;
}

const HitboxAnimationConfig* HitBoxConfigSet::TryGetAnimationConfig(HitBoxType type) const {
    return AnimatonConfigSet.Find(type);
}

}  // namespace game
