#pragma once
#include <vector>

#include "engine/base/AnimationCurve.h"
#include "game/units/animator/AnimatorTriggerInfo.h"
#include "game/units/damage/DamageObject.h"
#include "game/units/skills/ActiveSkillModel.h"

namespace game {

/// A chain of blows. Both lists of animations have one for each blow.
struct KorvexComboModel {
    void AfterLoad();

    std::vector<AnimatorTriggerInfo> StandstillAnimations;
    std::vector<AnimatorTriggerInfo> MoveAnimations;  // none: as standing
    std::vector<DamageObject> attacks;

    DESCRIBED(KorvexComboModel)
};

/// Fighting with bare hands. Distances are in metres, from middle to middle.
struct KorvexLikeAttackSkillModel : ActiveSkillModel {
    std::shared_ptr<IActiveSkill> CreateSkill(IUnit* unit, IObjectResolver& resolver) const override;
    const KorvexComboModel& RandomCombo() const;  // an error when there is none, as the next
    const KorvexComboModel& RandomDashCombo() const;

    float standstillAttackMinimalSpeed = 0;  // m/s; whoever is faster strikes while moving
    std::vector<const KorvexComboModel*> ComboConfigs;
    std::vector<const KorvexComboModel*> DashComboConfigs;  // after a dash
    float strafeDistance = 1.5f;                            // up to which the attacker faces his target
    float meleeAttackDistance = 0;                          // up to which he needn't come nearer
    float maxDashDistance = 1.5f;                           // up to which he dashes to it
    float dashMaxDuration = 0;                              // s
    AnimationCurve dash;                                    // share of the way over the share of that time
    bool useAttackColliders = false;                        // his fists hit what they touch; else a box does
    float stickToTargetForce = 2;                           // m/s, at which a standing blow draws him nearer

    DESCRIBED(KorvexLikeAttackSkillModel)
};

}  // namespace game
