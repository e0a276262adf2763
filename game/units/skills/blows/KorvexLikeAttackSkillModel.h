#pragma once
#include <vector>

#include "engine/base/AnimationCurve.h"
#include "engine/base/Vector.h"
#include "game/units/animator/AnimatorTriggerInfo.h"
#include "game/units/damage/DamageObject.h"
#include "game/units/skills/ActiveSkillModel.h"

namespace game {

class EffectPreset;
struct VisualLinkConfig;

/// A chain of blows. Both lists contain one animation per blow.
struct KorvexComboModel {
    void AfterLoad();

    std::vector<AnimatorTriggerInfo> StandstillAnimations;
    std::vector<AnimatorTriggerInfo> MoveAnimations;  // none: same as at a standstill
    std::vector<DamageObject> attacks;
    const EffectPreset* effectOfHit = nullptr;  // round the attacker, if he hits anybody; nullptr: none

    DESCRIBED(KorvexComboModel)
};

/// Fist fighting. Distances are in metres, between the bodies' middles.
struct KorvexLikeAttackSkillModel : ActiveSkillModel {
    std::shared_ptr<IActiveSkill> CreateSkill(IUnit* unit, IObjectResolver& resolver) const override;
    const KorvexComboModel& RandomCombo() const;      // throws if there is none
    const KorvexComboModel& RandomDashCombo() const;  // throws if there is none
    const KorvexComboModel& RandomLowCombo() const;   // throws if there is none

    float standstillAttackMinimalSpeed = 0;  // m/s; from this speed on, he strikes while moving
    std::vector<const KorvexComboModel*> ComboConfigs;
    std::vector<const KorvexComboModel*> DashComboConfigs;  // after a dash
    std::vector<const KorvexComboModel*> LowComboConfigs;   // against somebody on the ground; none: the usual ones
    float strafeDistance = 1.5f;                            // within it, the attacker faces his target
    float meleeAttackDistance = 0;                          // within it, he needn't come closer
    float maxDashDistance = 1.5f;                           // within it, he dashes to his target
    float pursuitDistance = 0;                              // within it, he dashes to a foe; at least maxDashDistance
    float dashMaxDuration = 0;                              // s
    AnimationCurve dash;                                    // share of the distance covered, by share of that time
    AnimatorTriggerInfo dashAnimation;                      // without a name, he runs
    const VisualLinkConfig* rope = nullptr;                 // pulls him to the target, from his hand; nullptr: none
    bool useAttackColliders = false;                        // his fists hit what they touch; false: uses a box
    float stickToTargetForce = 2;  // m/s, to stay at arm's length while striking at a standstill
    float comboGrace = 0;          // s after a blow in which a tap still continues the combo

    // How NPCs take turns with an enemy. Not needed by those who fight alone.
    float waitDistance = 0;         // m from the enemy, where he waits for his turn; 0: no turns
    int attackersAtOnce = 2;        // how many can have a turn against the same enemy
    Vector2 turnPause{0.8f, 1.4f};  // s between the starts of two turns
    Vector2 ownPause{0.5f, 1.3f};   // s from the end of his turn until his next one
    int poise = 0;                  // when striking back after a hit, this many light blows don't stop him

    DESCRIBED(KorvexLikeAttackSkillModel)
};

}  // namespace game
