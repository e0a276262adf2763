// The fight with the boss, as followed by its stage.
#include <gtest/gtest.h>

#include "game/activities/messages/IMissionMessagePresenter.h"
#include "game/activities/missions/stages/parts/TargetTurns.h"
#include "game/units/shooting/IAmmoController.h"
#include "game/units/shooting/IWeaponController.h"
#include "game/units/shooting/weapon/TestWeapon.h"
#include "game/units/stats/HealthSystem.h"
#include "tests/game/units/FightTest.h"

namespace game {

struct TargetTurnsTest : FightTest, Lifetime {
    static std::string WeaponOf(const IUnit& unit) {
        const TestWeapon* weapon = unit.WeaponController()->CurrentActiveWeapon();
        return weapon == nullptr ? "" : weapon->id;
    }
};

TEST_F(TargetTurnsTest, EachTurnComesOnceAndAtItsTime) {
    const std::vector<TargetTurnConfig> turns{
        {.HealthLeft = 1, .Men = {{}, {}}},
        {.HealthLeft = 0.6f, .Men = {{}}, .SetWeapon = true, .WeaponId = WeaponId("Smg")},
        {.HealthLeft = 0.3f, .SetWeapon = true}};
    int men = 0;
    TargetTurns fight(turns, Query::Game().Resolve<IMissionMessagePresenter>(),
                      {this, [&men](const NpcSpawnConfig&) { ++men; }});
    IUnit* boss = Spawn("Boss", NpcRole::Enemy);
    fight.Follow(*boss);
    EXPECT_EQ(men, 2) << "who stands by him from the beginning";
    EXPECT_EQ(WeaponOf(*boss), "Shotgun");

    boss->Health()->SetNormalize(0.5f);
    fight.Follow(*boss);
    fight.Follow(*boss);
    EXPECT_EQ(men, 3);
    EXPECT_EQ(WeaponOf(*boss), "Smg");
    EXPECT_TRUE(boss->WeaponController()->AmmoController()->HasAmmoInClip());

    boss->Health()->SetNormalize(0.2f);
    fight.Follow(*boss);
    EXPECT_EQ(WeaponOf(*boss), "") << "he fights with his fists";
    EXPECT_EQ(men, 3);
}

}  // namespace game
