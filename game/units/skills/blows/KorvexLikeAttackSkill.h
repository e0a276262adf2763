#pragma once
#include "game/units/skills/blows/AbstractKorvexLikeAttackSkill.h"

namespace game {

class IUnitAroundDetector;

/// The player's blows: each tap during one requests the next.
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
    float AngleTo(const IUnit& unit) const;  // degrees from the stick's direction, or else from the hero's

    Ref<IUnitAroundDetector> _unitAroundDetector;  // may be absent
    float _lastFoeHit = -100;                      // game time, s
};

}  // namespace game
