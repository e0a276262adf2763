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

/// One use is one combo: blow after blow while somebody asks for the next. The attacker comes nearer to his target
/// before and between them. Who the target is, and how he gets there, differ between the player and NPCs.
class AbstractKorvexLikeAttackSkill : public ActiveSkillOf<KorvexLikeAttackSkillModel> {
public:
    bool IsAvailable(std::string_view family, ButtonState buttonState) override;  // not while he holds a weapon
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
    virtual Routine CloseIn(Ref<IUnit> target) = 0;  // and begins a dash combo
    virtual Routine PlayAttackAnimation(float attackDuration, bool isUnitMove) = 0;

    Routine ComboAttackSequence();
    Routine ExecuteAttackSequence();
    void BeginDashCombo(IUnit* target);  // turned to it, and fast
    void TryStrafeToClosestEnemy(bool isUnitMove, IUnit* target);
    void MoveTo(const IUnit* target);
    void EndMove();
    float DistanceTo(const IUnit* target) const;
    Vector3 DirectionTo(const IUnit* target) const;  // as long as he may be fast
    void KeepArmsLength(const IUnit* target);        // steps back from whoever is too near to be struck
    /// From the start of the blow under way, in seconds.
    float MomentOfHit() const;
    float MomentOfFreedom() const;  // it has hit, another one may follow
    Vector3 GetClosestAttackPosition(const IUnit* target, Vector3 direction) const;
    virtual float LongestDash(const IUnit*) const { return Data.maxDashDistance; }
    bool IsWorthADash(const IUnit* target, float from) const;  // he is farther than that, and can be reached
    void SetSpeedLimit(float limit);

    static constexpr float BlowSpeed = 0.5f, FullSpeed = 1.5f;  // limits of the input's magnitude

    std::optional<KorvexComboState> ComboState;  // none before the first use
    bool ContinueAttack = false;                 // the next blow is wished for; one at a time

private:
    bool IsUnitMove() const;
    void OnTriggerMeleeAttack(IDamagable* hit);

    Ref<IMeleeAttacksListener> _meleeAttacksListener;
    Subscription _hits;
    PooledDamage _cachedDamage;  // of the blow under way
};

}  // namespace game
