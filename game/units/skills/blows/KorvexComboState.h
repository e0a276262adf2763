#pragma once
#include "engine/base/Ref.h"
#include "game/units/damage/PooledDamage.h"

namespace game {

class IUnit;
struct KorvexComboModel;

/// How far a combo has got.
class KorvexComboState {
public:
    explicit KorvexComboState(const KorvexComboModel& combo, IUnit* closestTarget = nullptr)
        : ClosestTarget(closestTarget), CurrentCombo(&combo) {}
    bool CanExecuteAttack() const;  // there is another blow
    void PrepareNextAttack(bool isMove);
    void ResetAttack() { _currentAttackIndex = 0; }
    const DamageObject* CurrentAttack() const { return _currentAttack.get(); }  // nullptr: none left
    const KorvexComboModel& Combo() const { return *CurrentCombo; }

    Ref<IUnit> ClosestTarget;

private:
    const KorvexComboModel* CurrentCombo;
    PooledDamage _currentAttack;
    std::size_t _currentAttackIndex = 0;  // the next one
};

}  // namespace game
