#include "game/activities/missions/stages/parts/TargetTurns.h"

#include "game/activities/messages/IMissionMessagePresenter.h"
#include "game/units/IUnit.h"
#include "game/units/shooting/IAmmoController.h"
#include "game/units/shooting/IWeaponController.h"
#include "game/units/shooting/weapon/TestWeapon.h"
#include "game/units/stats/HealthSystem.h"

namespace game {

DESCRIBE(TargetTurnConfig, HealthLeft, Words, Men, SetWeapon, WeaponId)

void TargetTurns::Follow(IUnit& target) {
    while (_taken < _turns.size() && target.Health()->Normalize() <= _turns[_taken].HealthLeft) {
        Take(_turns[_taken++], target);
    }
}

void TargetTurns::Take(const TargetTurnConfig& turn, IUnit& target) {
    if (!turn.Words.MessageCategorySet.empty()) _messages.TryShowMessage(turn.Words);
    for (const NpcSpawnConfig& man : turn.Men) _spawn(man);
    if (!turn.SetWeapon) return;
    IWeaponController& weapons = *target.WeaponController();
    if (turn.WeaponId.IsMissing()) return weapons.UnequipCurrentWeapon();
    weapons.Equip(turn.WeaponId, EquipWeaponReason::GaveInMission, true);
    if (const TestWeapon* weapon = weapons.CurrentActiveWeapon()) {
        weapons.AmmoController()->SetAmmoInClip(weapon->ammoClipCapacity);
    }
}

}  // namespace game
