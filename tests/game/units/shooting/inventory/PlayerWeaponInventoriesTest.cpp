#include "game/units/shooting/inventory/PlayerWeaponInventories.h"

#include <gtest/gtest.h>

#include "tests/game/fakes/MemoryGameStateStorage.h"

namespace {

using namespace game;

const WeaponId Rifle("rifle"), Carbine("carbine");
const AmmoId Rounds("rounds");

TEST(PlayerWeaponInventoriesTest, AmmunitionFillsTheClipOfANewWeaponFirst) {
    MemoryGameStateStorage storage;
    PlayerPersistentWeaponInventory saved(&storage);
    saved.ObtainWeapon(Rifle, Rounds, 30, 50);
    EXPECT_EQ(saved.GetAmmoInWeapon(Rifle), 30);
    EXPECT_EQ(saved.GetAmmo(Rounds), 20);
    saved.ObtainWeapon(Rifle, Rounds, 30, 50);
    EXPECT_EQ(saved.GetAmmoInWeapon(Rifle), 30);
    EXPECT_EQ(saved.GetAmmo(Rounds), 70);
    saved.ObtainWeapon(Carbine, Rounds, 20, 5);
    EXPECT_EQ(saved.GetAmmoInWeapon(Carbine), 5);
    saved.RemoveWeapon(Rifle);
    EXPECT_EQ(saved.GetObtainedWeapons(), std::vector{Carbine});
    EXPECT_EQ(saved.GetAmmo(Rounds), 70);
}

TEST(PlayerWeaponInventoriesTest, AMissionsWeaponsAreGoneAfterIt) {
    MemoryGameStateStorage storage;
    PlayerPersistentWeaponInventory saved(&storage);
    PlayerTemporaryWeaponInventory lent;
    PlayerWeaponInventoryService service(&saved, &lent);
    service.ObtainWeapon(Rifle, Rounds, 30, 50);
    std::vector<WeaponId> told;
    auto listening = service.OnWeaponObtained().Subscribe({&service, [&](const WeaponId& id) { told.push_back(id); }});

    service.UseTemporaryInventory();
    service.ObtainWeapon(Carbine, Rounds, 20, 10);
    EXPECT_EQ(service.GetObtainedWeapons(), std::vector{Carbine});
    EXPECT_EQ(service.GetAmmo(Rounds), 0);
    service.PersistentInventory()->ObtainWeapon(Rifle, Rounds, 30, 1);  // the inventory not in use reports nothing
    service.UsePersistentInventory();
    EXPECT_EQ(service.GetObtainedWeapons(), std::vector{Rifle});
    EXPECT_EQ(service.GetAmmo(Rounds), 21);
    EXPECT_EQ(told, std::vector{Carbine});
    EXPECT_TRUE(lent.GetObtainedWeapons().empty());
    EXPECT_EQ(storage.Saves, 1);
}

}  // namespace
