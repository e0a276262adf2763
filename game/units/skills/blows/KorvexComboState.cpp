/*
 * Hands out a combo's blows one at a time, each as its own DamageObject with the animation for
 * moving or for standing still.
 */
#include "game/units/skills/blows/KorvexComboState.h"

#include "game/units/IUnit.h"
#include "game/units/skills/blows/KorvexLikeAttackSkillModel.h"

namespace game {

bool KorvexComboState::CanExecuteAttack() const { return _currentAttackIndex < CurrentCombo->attacks.size(); }

void KorvexComboState::PrepareNextAttack(bool isMove) {
    _currentAttack = nullptr;
    if (CanExecuteAttack()) {
        _currentAttack.reset(DamageObject::Instantiate(&CurrentCombo->attacks[_currentAttackIndex]));
        const auto& animations = isMove ? CurrentCombo->MoveAnimations : CurrentCombo->StandstillAnimations;
        _currentAttack->attackTrigger = animations[_currentAttackIndex];
    }
    // With three attacks this is 3 while the last one plays, so CanExecuteAttack() is already
    // false then.
    ++_currentAttackIndex;
}

}  // namespace game
