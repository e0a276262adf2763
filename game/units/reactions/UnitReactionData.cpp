/*
 * Registers the fields of the reaction data types, derives a short name from the type and fills
 * the data of a flinch from a damage object.
 */
#include "game/units/reactions/UnitReactionData.h"

#include <typeinfo>

#include "engine/base/TypeName.h"
#include "game/units/damage/DamageObject.h"
#include "game/units/skills/PassiveSkillModel.h"

namespace game {

// The derived types below name this one as their base, so they list only their own fields.
DESCRIBE(UnitReactionData, temporaryAttributes)
DESCRIBE_DERIVED(HitReactionData, UnitReactionData, hitIndex, disableControlDistance, blockDeath)
DESCRIBE_DERIVED(StunnReactionData, UnitReactionData, recoveryDuration, stunnAnimation)
DESCRIBE_DERIVED(GroundHitReactionData, UnitReactionData, KnockDownAnimation, GroundHitDamage)
DESCRIBE_DERIVED(KnockdownReactionData, UnitReactionData, overAttacker)
DESCRIBE_DERIVED(FallDownReactionData, UnitReactionData)
DESCRIBE_DERIVED(StandUpReactionData, UnitReactionData, standUpIndex, standUpDelay)
DESCRIBE_DERIVED(DropWeaponReactionData, UnitReactionData, DestroyWeapon, DropForce, DropAll)
DESCRIBE_DERIVED(AddPassiveSkillReactionData, UnitReactionData, PassiveSkillModel)

std::string UnitReactionData::Name() const {
    // HitReactionData becomes "Hit"; a name without the suffix is kept whole.
    std::string name = ShortNameOf(typeid(*this));
    std::size_t end = name.find("ReactionData");
    return end == std::string::npos ? name : name.substr(0, end);
}

// Only damage with PullToSource leaves the distance control on, so data built from other damage
// doesn't make HitReaction slide the unit away.
HitReactionData::HitReactionData(const DamageObject& damage)
    : hitIndex(damage.effects.hitAnimationIndex),
      disableControlDistance(!DamageAttributesUtility::HasAttribute(damage, DamageAttributesUtility::PullToSource)) {}

}  // namespace game
