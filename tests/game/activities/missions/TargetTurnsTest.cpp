// The fight with the boss, as followed by its stage.
#include <gtest/gtest.h>

#include "game/activities/messages/IMissionMessagePresenter.h"
#include "game/activities/missions/stages/parts/TargetTurns.h"
#include "game/units/damage/PooledDamage.h"
#include "game/units/shooting/IAmmoController.h"
#include "game/units/shooting/IWeaponController.h"
#include "game/units/shooting/weapon/TestWeapon.h"
#include "game/units/stats/HealthSystem.h"
#include "game/units/stats/IUnitStats.h"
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

TEST_F(TargetTurnsTest, HisWordsFitWhatHitHim) {
    struct Listener final : IMissionMessagePresenter {
        Event<>& OnMessageShow() override { return Any; }
        Event<>& OnMessageHide() override { return Any; }
        void TryShowMessage(const MessageMissionNarrativeConfig& config) override {
            Heard = config.MessageCategorySet.front().Text();
        }
        Event<> Any;
        std::string Heard;
    } listener;
    std::vector<TargetTurnConfig> turns(1);
    turns[0].Words.MessageCategorySet = {MessageCategoryId("Hits")};
    turns[0].WordsWhenShot.MessageCategorySet = {MessageCategoryId("Bullets")};
    IUnit* boss = Spawn("Boss", NpcRole::Enemy);
    const std::shared_ptr<DamageObject> damage = PooledDamage(DamageObject::Instantiate());
    for (const DamageAttribute& kind : {DamageAttributesUtility::Melee, DamageAttributesUtility::Ranged}) {
        damage->data.Attributes = {kind};
        boss->Stats()->SetLastHit({.damage = damage});
        TargetTurns(turns, &listener, nullptr).Follow(*boss);
        EXPECT_EQ(listener.Heard, kind == DamageAttributesUtility::Melee ? "Hits" : "Bullets");
    }
}

}  // namespace game
