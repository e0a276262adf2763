#pragma once
#include "game/units/skills/korvexLikeAttack/AbstractKorvexLikeAttackSkill.h"

namespace game {

/// An NPC's: it runs to its enemy and deals the whole combo.
class NpcKorvexLikeAttackSkill final : public AbstractKorvexLikeAttackSkill {
public:
    NpcKorvexLikeAttackSkill(IUnit* unit, const KorvexLikeAttackSkillModel& data,
                             IConfigProviderService* configProvider)
        : AbstractKorvexLikeAttackSkill(unit, data, configProvider) {}

private:
    void FinalizeSkill() override;
    Routine SkillSequence() override;
    Routine CloseIn(Ref<IUnit> target) override;
    Routine PlayAttackAnimation(float attackDuration, bool isUnitMove) override;
    IUnit* SelectTarget() override;
    void TryUpdateTarget() override {}
    void TrySetTarget(std::span<IUnit* const>) override {}
    void AttackExecuted() override { ContinueAttack = true; }
};

}  // namespace game
