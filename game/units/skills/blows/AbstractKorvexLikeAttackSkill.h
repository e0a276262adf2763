#pragma once
#include <optional>

#include "engine/base/Subscription.h"
#include "game/units/damage/PooledDamage.h"
#include "game/units/skills/AbstractActiveSkill.h"
#include "game/units/skills/blows/KorvexComboState.h"
#include "game/units/skills/blows/KorvexLikeAttackSkillModel.h"

namespace game {

class IDamagable;
class IMeleeAttacksListener;

/// One use is one combo: blow after blow, as long as the next one is requested. The attacker moves closer to his target
/// before and between them. The player and NPCs differ in how they choose a target and get to him.
class AbstractKorvexLikeAttackSkill : public ActiveSkillOf<KorvexLikeAttackSkillModel> {
public:
    bool IsAvailable(std::string_view family, ButtonState buttonState) override;  // false while he holds a weapon
    void Interrupt() override;

protected:
    AbstractKorvexLikeAttackSkill(IUnit* unit, const KorvexLikeAttackSkillModel& data,
                                  IConfigProviderService* configProvider)
        : ActiveSkillOf(unit, data, configProvider) {}

    void OnUse(ButtonState buttonState) override;
    void FinalizeSkill() override;
    void AnimatorEventsListener(const std::string& eventName) override;

    virtual IUnit* SelectTarget() = 0;  // nullptr: none
    virtual void TryUpdateTarget() = 0;
    virtual void TrySetTarget(std::span<IUnit* const> hitUnits) = 0;
    virtual bool SparesPassersBy() const { return false; }
    virtual void AttackExecuted() {}
    virtual Routine CloseIn(Ref<IUnit> target) = 0;  // and starts a dash combo
    virtual Routine PlayAttackAnimation(float attackDuration, bool isUnitMove) = 0;

    Routine ComboAttackSequence();
    Routine ExecuteAttackSequence();
    void BeginDashCombo(IUnit* target);  // facing him, and at full speed
    void TryStrafeToClosestEnemy(bool isUnitMove, IUnit* target);
    void MoveTo(const IUnit* target);
    void EndMove();
    float DistanceTo(const IUnit* target) const;
    Vector3 DirectionTo(const IUnit* target) const;  // its length is his speed limit
    void KeepArmsLength(const IUnit* target);        // steps back from anyone too close to hit
    /// In seconds, from the start of the current blow.
    float MomentOfHit() const;
    float MomentOfFreedom() const;  // after the hit, when the next blow can follow
    Vector3 GetClosestAttackPosition(const IUnit* target, Vector3 direction) const;
    virtual float LongestDash(const IUnit*) const { return Data.maxDashDistance; }
    bool IsWorthADash(const IUnit* target, float from) const;  // he is farther away than `from`, but within reach
    void SetSpeedLimit(float limit);

    static constexpr float BlowSpeed = 0.5f, FullSpeed = 1.5f;  // limits of the input's magnitude

    std::optional<KorvexComboState> ComboState;  // none before the first use
    bool ContinueAttack = false;                 // the next blow is requested; one at a time

private:
    bool IsUnitMove() const;
    void OnTriggerMeleeAttack(IDamagable* hit);

    Ref<IMeleeAttacksListener> _meleeAttacksListener;
    Subscription _hits;
    PooledDamage _cachedDamage;  // for the current blow
};

}  // namespace game
