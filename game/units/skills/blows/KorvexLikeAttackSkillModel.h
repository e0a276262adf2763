#pragma once
#include <vector>

#include "engine/base/AnimationCurve.h"
#include "engine/base/Vector.h"
#include "game/units/animator/AnimatorTriggerInfo.h"
#include "game/units/damage/DamageObject.h"
#include "game/units/skills/ActiveSkillModel.h"

namespace game {

struct VisualLinkConfig;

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
    const KorvexComboModel& RandomCombo() const;      // an error when there is none
    const KorvexComboModel& RandomDashCombo() const;  // an error when there is none
    const KorvexComboModel& RandomLowCombo() const;   // an error when there is none

    float standstillAttackMinimalSpeed = 0;  // m/s; whoever is faster strikes while moving
    std::vector<const KorvexComboModel*> ComboConfigs;
    std::vector<const KorvexComboModel*> DashComboConfigs;  // after a dash
    std::vector<const KorvexComboModel*> LowComboConfigs;   // for who lies or gets up; none: as for others
    float strafeDistance = 1.5f;                            // up to which the attacker faces his target
    float meleeAttackDistance = 0;                          // up to which he needn't come nearer
    float maxDashDistance = 1.5f;                           // up to which he dashes to it
    float pursuitDistance = 0;                              // up to which he dashes to a foe, at least maxDashDistance
    float dashMaxDuration = 0;                              // s
    AnimationCurve dash;                                    // share of the way over the share of that time
    AnimatorTriggerInfo dashAnimation;                      // without a name he runs
    const VisualLinkConfig* rope = nullptr;                 // that pulls him there, from his hand; nullptr: none does
    bool useAttackColliders = false;                        // his fists hit what they touch; else a box does
    float stickToTargetForce = 2;  // m/s, at which a standing blow brings him to an arm's length
    float comboGrace = 0;          // s after a blow in which a tap still goes on with the combo

    // How NPCs share an enemy. Whoever fights alone needs none of it.
    float waitDistance = 0;         // m from the enemy, where he waits for his turn; 0: he knows no turns
    int attackersAtOnce = 2;        // how many may have a turn against the same enemy
    Vector2 turnPause{0.8f, 1.4f};  // s between the beginnings of two turns
    Vector2 ownPause{0.5f, 1.3f};   // s from the end of his turn to his next one
    int poise = 0;                  // light blows that don't stop him when he strikes back after a hit

    DESCRIBED(KorvexLikeAttackSkillModel)
};

}  // namespace game
