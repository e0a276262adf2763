/*
 * Heroes and their skins are bought, levelled, selected and lent against a small catalogue and a
 * saved player. The services change the saved state and announce it through signals, which the
 * tests collect as texts. Several tests restart the storage before reading, so that they see what
 * was saved and not what was merely held in memory. Failed calls are checked by their messages and
 * by the Cash they leave.
 */
#include "game/metagame/heroes/CharacterService.h"

#include "game/metagame/core/Prices.h"
#include "game/metagame/core/Resources.h"
#include "game/metagame/heroes/CharacterSkin.h"
#include "game/metagame/heroes/ICharacterSetFactory.h"
#include "game/metagame/heroes/ICharacterSkinService.h"
#include "game/metagame/money/IPriceModel.h"
#include "game/metagame/money/IResourceModel.h"
#include "tests/game/metagame/GrantRecorder.h"
#include "tests/game/metagame/MetagameTest.h"

namespace game {
namespace {

using Texts = std::vector<std::string>;
const CharacterId Ann("ann"), Bob("bob");
const CharacterSkinId Red("ann_red"), Gold("ann_gold"), Blue("bob_blue");

//          obtain   level 2   skins
//   ann    free     50        ann_red (default), ann_gold for 30
//   bob    100      at the top   bob_blue (default)
struct CharacterServiceTest : MetagameTest {
    // The price at level 0 is for obtaining the hero, and the one at level 1 leads to level 2. The
    // last level has no price because nothing follows it. Members are initialised before this body
    // runs, so the services can already be used in it.
    CharacterServiceTest()
        : MetagameTest(R"({
            "GameFeatures": {"CityCashLimit": 1000},
            "CharacterSet": [
                {"Id": "ann", "DefaultSkin": "ann_red", "Levels": [
                    {"Level": 0, "LevelUpPrice": {"$type": "FreePrice"}},
                    {"Level": 1, "LevelUpPrice": {"$type": "ResourcePrice", "Resources": [{"$type": "Cash", "Amount": 50}]}},
                    {"Level": 2}]},
                {"Id": "bob", "DefaultSkin": "bob_blue", "Levels": [
                    {"Level": 0, "LevelUpPrice": {"$type": "ResourcePrice", "Resources": [{"$type": "Cash", "Amount": 100}]}},
                    {"Level": 1}]}],
            "CharacterSkinSet": [
                {"Id": "ann_red", "CharacterId": "ann"},
                {"Id": "ann_gold", "CharacterId": "ann",
                 "Price": {"$type": "ResourcePrice", "Resources": [{"$type": "Cash", "Amount": 30}]}},
                {"Id": "bob_blue", "CharacterId": "bob"}],
            "CharacterSkillSet": [], "GadgetSkillSet": []
        })") {
        Heroes.Obtain(Ann);
        SetCash(200);
        // Drops the signals from obtaining Ann, so that the tests see just their own.
        Signals.Take();
    }
    // Writes the saved amount directly, past the resource model, to set up a balance.
    void SetCash(int amount) { Saved().Inventory.Cash.SetAmount(amount); }
    int Cash() { return Saved().Inventory.Cash.Amount(); }
    // Builds a new set over the current storage on every call, so it can also be used after a
    // restart.
    CharacterSet Characters() {
        return Get<ICharacterSetFactory>().Create({Storage.Get(), &Storage.Get()->CharacterSet});
    }

    ICharacterService& Heroes = Get<ICharacterService>();
    ICharacterSkinService& Skins = Get<ICharacterSkinService>();
};

TEST_F(CharacterServiceTest, HeroesAreBoughtLevelledAndSelected) {
    // Nobody called Select: the first hero obtained is already the selected one.
    EXPECT_EQ(Heroes.GetSelected()->Id(), Ann);
    // One less than Bob costs.
    SetCash(99);
    EXPECT_FALSE(Heroes.CanObtain(Bob));
    EXPECT_EQ(Failure([&] { Heroes.Obtain(Bob); }), "Can't pay provided price now");
    SetCash(160);
    EXPECT_TRUE(Heroes.CanObtain(Bob));
    Heroes.Obtain(Bob);
    // Take also empties the list, so the next check sees only what happened after this one.
    EXPECT_EQ(Signals.Take(), (Texts{"CharacterObtainedSignal bob 1", "Receipt CharacterContent ObtainCharacter"}));
    EXPECT_FALSE(Heroes.CanObtain(Bob));
    EXPECT_EQ(Failure([&] { Heroes.Obtain(Bob); }), "The character with id bob is already exists");

    EXPECT_TRUE(Heroes.CanLevelUp(Ann));
    // Bob left 60 of the 160, and this takes 50. Levelling up sends a signal but no receipt.
    Heroes.LevelUp(Ann);
    EXPECT_EQ(Signals.Take(), Texts{"CharacterUpgradedSignal ann 2"});
    EXPECT_FALSE(Heroes.CanLevelUp(Ann));
    for (CharacterId atTheTop : {Ann, Bob}) {
        EXPECT_EQ(Failure([&] { Heroes.LevelUp(atTheTop); }), "The character can't level up now");
    }
    Heroes.Select(Bob);
    Storage.Restart();
    // 160 - 100 for Bob - 50 for the level = 10. The refused calls in between cost nothing.
    EXPECT_EQ(Cash(), 10);
    EXPECT_EQ(Heroes.GetSelected()->Id(), Bob);
    EXPECT_EQ(Characters().FindCharacter(Ann)->Level(), 2);
}

TEST_F(CharacterServiceTest, LentHeroesGoAndAreNotForSale) {
    // Lends Bob by changing the saved set directly. He can be selected but not bought, although
    // 200 would cover his price of 100.
    Characters().AddTemporaryCharacter(Bob, 1);
    Heroes.Select(Bob);
    EXPECT_FALSE(Heroes.CanObtain(Bob));
    // Bob is selected at this moment, so the selection has to fall back to Ann when he goes.
    Heroes.RemoveAllTemporary();
    Storage.Restart();
    EXPECT_EQ(Heroes.GetSelected()->Id(), Ann);
    EXPECT_FALSE(Heroes.CanSelect(Bob));
    EXPECT_EQ(Failure([&] { Heroes.Select(Bob); }), "The character with id bob can't be selected now");
    EXPECT_EQ(Failure([&] { Heroes.LevelUp(Bob); }), "The character with id bob is not found");
}

TEST_F(CharacterServiceTest, UnlockingHasItsOwnPrice) {
    // The qualified name is needed because the fixture's own Cash() hides the type.
    const ResourcePrice price({std::make_shared<game::Cash>(20)});
    EXPECT_TRUE(Heroes.CanUnlock(price));
    // The price passed in is charged, not the 100 from the catalogue: 200 - 20 = 180.
    Heroes.Unlock(Bob, price);
    EXPECT_EQ(Cash(), 180);
    EXPECT_EQ(Signals.Take().back(), "Receipt CharacterContent UnlockCharacter");
    EXPECT_EQ(Failure([&] { Heroes.CanUnlockNext(); }), "return CharacterUnlock to game state");
    // The boost ends up as character parts in the saved inventory.
    Heroes.ApplyUnlockBoost(CharacterParts(Bob, 3));
    Storage.Restart();
    EXPECT_EQ(Game().Inventory().GetCharacterParts(Bob).Amount(), 3);
}

TEST_F(CharacterServiceTest, SkinsAreBoughtAndThenSelected) {
    EXPECT_FALSE(Skins.CanObtainSkin(Red));   // already owned
    EXPECT_FALSE(Skins.CanObtainSkin(Blue));  // of a hero that the player doesn't have
    // The owner of the skin is looked up first, so the message is about the missing hero and not
    // about the skin.
    EXPECT_EQ(Failure([&] { Skins.SelectSkin(Blue); }), "Can't get character for skin bob_blue");
    EXPECT_FALSE(Skins.CanSelectSkin(Gold));
    // One less than the skin costs.
    SetCash(29);
    EXPECT_EQ(Failure([&] { Skins.ObtainSkin(Gold); }), "The character's skin ann_gold can't be obtained.");
    SetCash(30);
    Skins.ObtainSkin(Gold);
    EXPECT_EQ(Cash(), 0);
    // Buying a skin doesn't put it on. Red stays until Gold is selected.
    EXPECT_EQ(Heroes.GetSelected()->CurrentSkin()->Id(), Red);
    Skins.SelectSkin(Gold);
    Storage.Restart();
    EXPECT_EQ(Heroes.GetSelected()->CurrentSkin()->Id(), Gold);
    // The whole test leaves three signals, so none of the refused calls sent one.
    EXPECT_EQ(Signals.Take(), (Texts{"CharacterSkinObtainedSignal", "Receipt CharacterSkinContent ObtainSkin",
                                     "CharacterSkinSelectedSignal"}));
}

TEST_F(CharacterServiceTest, NothingIsPaidIfItCannotBeGranted) {
    GrantRecorder broken;
    broken.IsBroken = true;
    // The same service as in the fixture, put together by hand so that the part that grants can be
    // replaced by one that fails.
    CharacterService heroes(&Storage, &Get<ICharacterSetFactory>(), &Get<IPriceModel>(), &Get<IResourceModel>(),
                            &broken, &Signals);
    EXPECT_EQ(Failure([&] { heroes.Obtain(Bob); }), "broken");
    // The 100 for Bob must still be there after the failed grant, or the player would have paid
    // for nothing.
    EXPECT_EQ(Cash(), 200);
}

}  // namespace
}  // namespace game
