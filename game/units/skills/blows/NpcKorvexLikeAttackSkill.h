#pragma once
#include "game/units/skills/blows/AbstractKorvexLikeAttackSkill.h"
#include "game/units/skills/blows/AttackTurn.h"
#include "game/units/skills/blows/Detour.h"

namespace game {

/// An NPC's blows: it waits for its turn, runs to its enemy and completes the whole combo.
class NpcKorvexLikeAttackSkill final : public AbstractKorvexLikeAttackSkill {
public:
    NpcKorvexLikeAttackSkill(IUnit* unit, const KorvexLikeAttackSkillModel& data,
                             IConfigProviderService* configProvider)
        : AbstractKorvexLikeAttackSkill(unit, data, configProvider), _turn(unit) {}
    bool TryInterrupt(int priority) override;

private:
    void FinalizeSkill() override;
    Routine SkillSequence() override;
    Routine WaitForTurn(Ref<IUnit> target);
    Routine CloseIn(Ref<IUnit> target) override;
    Routine PlayAttackAnimation(float attackDuration, bool isUnitMove) override;
    IUnit* SelectTarget() override;
    void TryUpdateTarget() override {}
    void TrySetTarget(std::span<IUnit* const>) override {}
    void AttackExecuted() override;
    bool WasJustHit() const;
    void CircleRound(const IUnit* target);
    void RunTo(const IUnit* target);

    AttackTurn _turn;
    Detour _detour;
    int _poise = 0;  // this many blows won't stop him
};

}  // namespace game
