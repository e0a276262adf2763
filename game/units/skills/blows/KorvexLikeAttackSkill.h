#pragma once
#include "game/units/skills/blows/AbstractKorvexLikeAttackSkill.h"

namespace game {

class IUnitAroundDetector;

/// The player's blows: each tap during a blow buys the next one.
class KorvexLikeAttackSkill final : public AbstractKorvexLikeAttackSkill {
public:
    KorvexLikeAttackSkill(IUnit* unit, const KorvexLikeAttackSkillModel& data, IConfigProviderService* configProvider);
    bool TryContinue(ButtonState buttonState) override;

private:
    Routine SkillSequence() override;
    Routine CloseIn(Ref<IUnit> target) override;
    Routine PlayAttackAnimation(float attackDuration, bool isUnitMove) override;
    IUnit* SelectTarget() override;
    void TryUpdateTarget() override;
    void TrySetTarget(std::span<IUnit* const> hitUnits) override;
    bool SparesPassersBy() const override;
    void AttackExecuted() override;
    float LongestDash(const IUnit* target) const override;
    IUnit* FindTarget() const;
    bool IsSteered() const;
    float AngleTo(const IUnit& unit) const;  // degrees from where he steers; without the stick, from where he looks

    Ref<IUnitAroundDetector> _unitAroundDetector;  // may be absent
    float _lastFoeHit = -100;                      // game time, s
};

}  // namespace game
