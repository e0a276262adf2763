/*
 * Describes the configs of combos and of the skill, completes and checks each combo after loading,
 * and creates the running skill that fits the unit.
 */
#include "game/units/skills/blows/KorvexLikeAttackSkillModel.h"

#include "engine/base/Errors.h"
#include "engine/container/ObjectResolver.h"
#include "game/common/configs/ConfigProviderService.h"
#include "game/common/effects/EffectPreset.h"
#include "game/common/random/RandomUtility.h"
#include "game/units/IUnit.h"
#include "game/units/body/VisualLinkService.h"
#include "game/units/reactions/UnitReactionData.h"
#include "game/units/skills/blows/KorvexLikeAttackSkill.h"
#include "game/units/skills/blows/NpcKorvexLikeAttackSkill.h"
#include "game/units/skills/search/SearchUnitConfig.h"

namespace game {

DESCRIBE(KorvexComboModel, StandstillAnimations, MoveAnimations, attacks, effectOfHit)
DESCRIBE_DERIVED(KorvexLikeAttackSkillModel, ActiveSkillModel, standstillAttackMinimalSpeed, ComboConfigs,
                 DashComboConfigs, LowComboConfigs, strafeDistance, meleeAttackDistance, maxDashDistance,
                 pursuitDistance, dashMaxDuration, dash, dashAnimation, rope, useAttackColliders, stickToTargetForce,
                 comboGrace, waitDistance, attackersAtOnce, turnPause, ownPause, poise)

void KorvexComboModel::AfterLoad() {
    // Must precede the check of sizes, or a combo with only standstill animations would be
    // refused.
    if (MoveAnimations.empty()) MoveAnimations = StandstillAnimations;
    // KorvexComboState uses the index of an attack for either list, so a shorter one would be read
    // past its end. Surplus animations do no harm: three attacks accept four animations, but not
    // two.
    if (StandstillAnimations.size() < attacks.size() || MoveAnimations.size() < attacks.size()) {
        throw InvalidOperationError("A combo has fewer animations than attacks");
    }
}

std::shared_ptr<IActiveSkill> KorvexLikeAttackSkillModel::CreateSkill(IUnit* unit, IObjectResolver& resolver) const {
    auto* configs = resolver.Resolve<IConfigProviderService>();
    // Decided once, at creation: a unit that becomes the player's later would keep the skill it
    // has.
    if (unit->IsPlayer()) return MakeShared<KorvexLikeAttackSkill>(unit, *this, configs);
    return MakeShared<NpcKorvexLikeAttackSkill>(unit, *this, configs);
}

const KorvexComboModel& KorvexLikeAttackSkillModel::RandomCombo() const {
    // Each call draws anew. KorvexComboState keeps a pointer to the result, so the configs must
    // outlive the fight.
    return *RandomUtility::GetRandom(ComboConfigs);
}
const KorvexComboModel& KorvexLikeAttackSkillModel::RandomDashCombo() const {
    return *RandomUtility::GetRandom(DashComboConfigs);
}
const KorvexComboModel& KorvexLikeAttackSkillModel::RandomLowCombo() const {
    return *RandomUtility::GetRandom(LowComboConfigs);
}

}  // namespace game
