#include "game/activities/missions/stages/parts/TargetTurns.h"

#include "game/activities/messages/IMissionMessagePresenter.h"
#include "game/units/IUnit.h"
#include "game/units/damage/DamageObject.h"
#include "game/units/shooting/IAmmoController.h"
#include "game/units/shooting/IWeaponController.h"
#include "game/units/shooting/weapon/TestWeapon.h"
#include "game/units/stats/HealthSystem.h"
#include "game/units/stats/IUnitStats.h"

namespace game {

DESCRIBE(TargetTurnConfig, HealthLeft, Words, WordsWhenShot, Men, SetWeapon, WeaponId)

static bool WasShot(const IUnit& target) {
    const std::shared_ptr<const DamageObject>& damage = target.Stats()->LastHit().damage;
    return damage != nullptr && DamageAttributesUtility::HasAttribute(*damage, DamageAttributesUtility::Ranged);
}

void TargetTurns::Follow(IUnit& target) {
    while (_taken < _turns.size() && target.Health()->Normalize() <= _turns[_taken].HealthLeft) {
        Take(_turns[_taken++], target);
    }
}

void TargetTurns::Take(const TargetTurnConfig& turn, IUnit& target) {
    const bool hasOwnWords = !turn.WordsWhenShot.MessageCategorySet.empty() && WasShot(target);
    const MessageMissionNarrativeConfig& words = hasOwnWords ? turn.WordsWhenShot : turn.Words;
    if (!words.MessageCategorySet.empty()) _messages.TryShowMessage(words);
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
