/*
 * Cuts the hero's ammunition when he dies, as the feature configuration demands. The service
 * learns of player spawns, follows the death event of the current unit, and on a death changes the
 * weapon set in the stored game state and saves it. The halving is a static function that needs
 * just the set and a way to look up a weapon's ammunition.
 */
#include <algorithm>

#include "engine/container/Implements.h"
#include "game/activities/revival/DeathPenalty.h"
#include "game/common/Binding.h"
#include "game/common/INeedInitialize.h"
#include "game/metagame/configuration/IGameFeaturesConfiguration.h"
#include "game/metagame/services/IGameStateStorage.h"
#include "game/metagame/state/GameState.h"
#include "game/units/IUnit.h"
#include "game/units/death/IDeathHandler.h"
#include "game/units/player/IPlayerProvider.h"
#include "game/units/shooting/WeaponsDatabase.h"
#include "game/units/shooting/weapon/TestWeapon.h"

namespace game {

void DeathPenalty::HalveAmmo(WeaponInventorySetState& set, const Delegate<AmmoId(const WeaponId&)>& ammoOf) {
    auto& spare = set.AmmoStateSet;
    // Goes backwards, because erasing weapon i shifts those after it, which have been handled
    // already.
    for (std::size_t i = set.WeaponStateSet.size(); i-- > 0;) {
        WeaponInventoryState& weapon = *set.WeaponStateSet[i];
        const AmmoId ammoId = ammoOf(weapon.WeaponId);
        auto ammo = std::find_if(spare.begin(), spare.end(), [&](const auto& one) { return one->AmmoId == ammoId; });
        // Ammunition without an entry gets one with 0 rounds, so that the sums below hold. The
        // result of `insert` is kept because the old iterator may no longer be valid.
        if (ammo == spare.end()) ammo = spare.insert(ammo, std::make_shared<AmmoInventoryState>(ammoId, 0));

        const int total = (*ammo)->Amount + weapon.AmmoInClip;
        // Clip and bag are halved as one sum, and the clip is filled first. With 10 in the clip
        // and 30 in the bag, half is 20: the clip keeps 10 and the bag keeps 10. With 8 and 5,
        // half of 13 is 6: the clip gets 6 and the bag 0. Weapons that share an ammunition type
        // halve the bag in turn, the last weapon first.
        const int half = total / 2;
        weapon.AmmoInClip = std::min(half, weapon.AmmoInClip);
        (*ammo)->Amount = half - weapon.AmmoInClip;
        if (half != 0) continue;
        // Clip and bag are both 0 here, so dropping the entry loses no more rounds.
        spare.erase(ammo);
        set.WeaponStateSet.erase(set.WeaponStateSet.begin() + static_cast<std::ptrdiff_t>(i));
    }
}

namespace {

/// Takes ammunition from the hero each time he dies, even if his unit was replaced.
class DeathPenaltyService final : public Implements<INeedInitialize> {
public:
    DeathPenaltyService(IPlayerProvider* playerProvider, IGameStateStorage* gameStateStorage,
                        IGameFeaturesConfiguration* gameFeaturesConfiguration, IWeaponsDatabase* weaponsDatabase)
        : _playerProvider(playerProvider),
          _gameStateStorage(gameStateStorage),
          _gameFeaturesConfiguration(gameFeaturesConfiguration),
          _weaponsDatabase(weaponsDatabase) {}
    void Initialize() override {
        _spawns = _playerProvider->OnSpawnPlayer().Subscribe({this, &DeathPenaltyService::Follow});
        // A unit that spawned before this subscription would otherwise not be followed.
        if (_playerProvider->IsPlayerExist()) Follow(_playerProvider->Player());
    }

private:
    void Follow(IUnit* player) {
        _deaths = player->DeathHandler()->OnDead().Subscribe({this, &DeathPenaltyService::TakeAmmo});
    }
    void TakeAmmo() {
        WeaponInventorySetState& set = _gameStateStorage->Get()->WeaponInventorySet;
        // If both options are on, the halving below finds an empty set and changes nothing.
        if (_gameFeaturesConfiguration->RemoveAllAmmoAfterDeath()) {
            set.WeaponStateSet.clear();
            set.AmmoStateSet.clear();
            _gameStateStorage->Save();
        }
        if (!_gameFeaturesConfiguration->RemoveHalfAmmoAfterDeath()) return;
        DeathPenalty::HalveAmmo(set, {this, [this](const WeaponId& weaponId) {
                                          const TestWeapon* weapon = _weaponsDatabase->GetWeapon(weaponId);
                                          return weapon == nullptr ? AmmoId() : AmmoId(weapon->ammoId);
                                      }});
        _gameStateStorage->Save();
    }

    IPlayerProvider* _playerProvider;
    Subscription _spawns, _deaths;
    IGameStateStorage* _gameStateStorage;
    IGameFeaturesConfiguration* _gameFeaturesConfiguration;
    IWeaponsDatabase* _weaponsDatabase;
};

}  // namespace

BINDING(DeathPenaltyService) { builder.BindInterfacesTo<DeathPenaltyService>(); }

}  // namespace game
