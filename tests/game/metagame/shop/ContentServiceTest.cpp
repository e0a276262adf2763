/*
 * Grants contents of many kinds through the content service and model, and compares both the saved
 * state and the ordered log of signals and receipts. The `Grant` helpers make a fresh game object,
 * apply the contents and return the log of that step, so a check sees what its own grant caused.
 * Later tests cover grants that arrive before their hero, rewards that are already owned, and
 * gadgets that replace each other. The last test checks the merging of money on its own, without
 * the fixture.
 */
#include "game/metagame/shop/IContentService.h"

#include "game/metagame/core/Resources.h"
#include "game/metagame/shop/ContentMerger.h"
#include "game/metagame/shop/IContentModel.h"
#include "game/metagame/skills/Gadget.h"
#include "game/metagame/skills/IGadgetProvider.h"
#include "tests/game/metagame/MetagameTest.h"

namespace game {
namespace {

using Contents = std::vector<std::shared_ptr<IContent>>;
using Log = std::vector<std::string>;

template <class Kind> std::shared_ptr<IContent> Money(int amount) {
    return std::make_shared<ResourceContent>(std::make_shared<Kind>(amount));
}

struct ContentServiceTest : MetagameTest {
    // Some of these numbers are used below: city cash stops at 1000, `coat` is worth 350, and
    // `kick` has its 700 on level 2, the last step before its top level 3. `hook` and `lasso`
    // share a family and belong to Ann, while `drone` is Bob's.
    ContentServiceTest()
        : MetagameTest(R"({
            "GameFeatures": {"CityCashLimit": 1000},
            "CharacterSet": [{"Id": "ann", "DefaultSkin": "ann_1", "Levels": [{"Level": 0}, {"Level": 5}]},
                             {"Id": "bob", "DefaultSkin": "bob_1", "Levels": [{"Level": 0}, {"Level": 5}]}],
            "CharacterSkinSet": [{"Id": "ann_1", "CharacterId": "ann"}, {"Id": "ann_2", "CharacterId": "ann"},
                                 {"Id": "bob_1", "CharacterId": "bob"}],
            "CharacterSkillSet": [
                {"Id": "kick", "CharacterId": "ann", "UnlockSkills": ["jump"], "Levels": [{"Level": 0}, {"Level": 2,
                 "LevelUpPrice": {"$type": "ResourcePrice", "Resources": [{"$type": "SafeCash", "Amount": 700}]}},
                 {"Level": 3}]},
                {"Id": "jump", "CharacterId": "ann", "Levels": [{"Level": 0}, {"Level": 3}]}],
            "UnitInventoryViewSet": [{"Id": "coat", "Price": {"$type": "ResourcePrice", "Resources": [
                {"$type": "SafeCash", "Amount": 350}]}}],
            "ContentPackSet": [{"Id": "move", "DropAll": true, "DropSet": [
                {"Rarity": "Epic", "ContentDrop": [{"Content": {"$type": "CharacterRandomSkillContent"}}]}]}],
            "ChestSet": [{"Id": "moves", "ContentPackId": "move"}],
            "GadgetSet": [{"Id": "hook", "FamilyId": "rope", "CharacterId": "ann", "DefaultSkills": ["pull"]},
                          {"Id": "lasso", "FamilyId": "rope", "CharacterId": "ann"},
                          {"Id": "drone", "FamilyId": "air", "CharacterId": "bob"}],
            "GadgetSkillSet": [{"Id": "pull", "GadgetId": "hook", "Levels": [{"Level": 0}, {"Level": 3}]}]
        })") {}
    Log Grant(const Contents& contents) {
        game::Game game = Game();
        Get<IContentService>().ApplyContent(game, contents, {"Test", ""});
        // Taking the log also keeps the signals of this grant out of the next comparison.
        return Signals.Take();
    }
    // Builds a single content from its constructor arguments. `Kind` can't be deduced, so a call
    // without it picks the overload for a list.
    template <class Kind, class... Args> Log Grant(Args... args) {
        return Grant(Contents{std::make_shared<Kind>(args...)});
    }
    Log GrantGadget(const char* id, bool isEquipped) {  // from authored content: a copy loses the flag to equip it at
                                                        // once
        auto content = std::make_shared<GadgetContent>(GadgetId(id));
        content->EquipImmediately = isEquipped;
        game::Game game = Game();
        // Goes to the model directly, because the flag has to arrive on this very object.
        Get<IContentModel>().ApplyContent(game, content, {"Test", ""});
        return Signals.Take();
    }
};

// has:     900        900         1000        500
// gets:    500        100         50          300, 300
// limit: ──┴────1000──┴─────1000──┴─────1000──┴─────────1000
TEST_F(ContentServiceTest, CityCashStopsAtItsLimit) {
    struct Case {
        int Has;
        std::vector<int> Gets;
        int Left;
        Log Told;
    };
    const std::string receipt = "Receipt ResourceContent Test";
    for (const Case& c :
         {Case{900, {500}, 1000, {"Burned 400", receipt}}, Case{900, {100}, 1000, {"Burned 0", receipt}},
          Case{1000, {50}, 1000, {"Burned 50"}}, Case{500, {300, 300}, 1000, {receipt, "Burned 100", receipt}},
          Case{1, {2147483647}, 1000, {"Burned 2147482648", receipt}}}) {
        Saved().Inventory.Cash.SetAmount(c.Has);
        Contents contents;
        for (int amount : c.Gets) contents.push_back(Money<Cash>(amount));
        EXPECT_EQ(Grant(contents), c.Told);
        EXPECT_EQ(Saved().Inventory.Cash.Amount(), c.Left);
    }
    // The limit is for `Cash` alone; `SafeCash` goes past it untouched.
    Grant({Money<SafeCash>(5000)});
    EXPECT_EQ(Saved().Inventory.SafeCash.Amount(), 5000);
}

TEST_F(ContentServiceTest, GrantsHeroesSkinsAndSkillsToTheirOwners) {
    EXPECT_EQ(Grant<CharacterContent>(CharacterId("ann"), 2),
              (Log{"CharacterObtainedSignal ann 2", "Receipt CharacterContent Test"}));
    // The signal carries the level the hero has now and not the granted one: 1 after 2 still tells
    // 2. The same holds for `kick` further down.
    EXPECT_EQ(Grant<CharacterContent>(CharacterId("ann"), 1)[0], "CharacterObtainedSignal ann 2");
    EXPECT_EQ(Grant<CharacterSkinContent>(CharacterSkinId("ann_2"))[0], "CharacterSkinObtainedSignal");
    EXPECT_EQ(Grant<SkillContent>(SkillId("kick"), 2)[0], "CharacterSkillObtainedSignal kick 2");
    EXPECT_EQ(Grant<SkillContent>(SkillId("kick"), 1)[0], "CharacterSkillObtainedSignal kick 2");
    // Chance plays no part in the result, since `jump` is all that Ann can still learn. After it
    // the same content has nothing to give and throws.
    EXPECT_EQ(Grant<CharacterRandomSkillContent>()[0], "CharacterSkillObtainedSignal jump 1");  // the only one left
    EXPECT_EQ(Failure([&] { Grant<CharacterRandomSkillContent>(); }),
              "Can't add random skill to character. No skills available.");

    const CharacterState& ann = *Saved().CharacterSet.Characters.at(0);
    EXPECT_EQ(ann.SkinSet.Skins.size(), 2u);
    // A granted skin is added but not put on.
    EXPECT_EQ(ann.SkinSet.SelectedSkin, CharacterSkinId("ann_1"));
    EXPECT_EQ(ann.Skills.size(), 2u);
    game::Game game = Game();
    IContentModel& model = Get<IContentModel>();
    // True means the player already has it, even if the level differs: `kick` is owned at 2 and
    // asked for at 1.
    EXPECT_TRUE(model.HasUniqueContent(game, SkillContent(SkillId("kick"), 1)));
    // Random skills count as owned when none is left to learn.
    EXPECT_TRUE(model.HasUniqueContent(game, CharacterRandomSkillContent()));
    EXPECT_FALSE(model.HasUniqueContent(game, CharacterContent(CharacterId("bob"), 1)));
    EXPECT_FALSE(model.HasUniqueContent(game, CharacterSkinContent(CharacterSkinId("bob_1"))));
    EXPECT_EQ(Failure([&] { model.HasUniqueContent(game, HealContent(1)); }),
              "The content type HealContent is not supported");
}

TEST_F(ContentServiceTest, AChestTeachesANewMoveAndPaysWhenNoneIsLeft) {
    Grant<CharacterContent>(CharacterId("ann"), 1);
    // Three chests meet two skills, so both are learned and there is a payment in `SafeCash` as
    // well.
    Grant({std::make_shared<ResourceContent>(std::make_shared<ChestSet>(ChestId("moves"), 3))});
    EXPECT_EQ(Saved().CharacterSet.Characters.at(0)->Skills.size(), 2u);
    EXPECT_EQ(Saved().Inventory.SafeCash.Amount(), 1800);
    const auto found = Get<IContentService>().TakeFoundInChests();
    ASSERT_EQ(found.size(), 3u);
    // The random content has been replaced by the actual skill, so that a screen can name it.
    EXPECT_NE(dynamic_cast<const SkillContent*>(found.front().get()), nullptr) << "it is shown by its name";
}

//  reward:   kick 1   coat
//  first     kick 1   coat
//  again     kick 2   $350
//  later     kick 3   $350
//  at last   $700     $350
TEST_F(ContentServiceTest, ARewardThatIsOwnedBringsItsNextLevelOrItsPrice) {
    Grant<CharacterContent>(CharacterId("ann"), 1);
    const Contents rewards{std::make_shared<SkillContent>(SkillId("kick"), 1),
                           std::make_shared<CustomizationItemObtainedContent>(CustomizationItemId("coat"),
                                                                              CustomizationItemType::Torso, false)};
    // Follows the table above. The money adds up over the rounds: 0, then 350 for the coat, 700
    // with the next coat, and 700 + 350 more once `kick` is at its top, which makes 1750.
    for (const int money : {0, 350, 700, 1750}) {
        game::Game game = Game();
        // The exchange is worked out anew each round, because it depends on what the rounds before
        // have granted.
        Grant(Get<IContentService>().NewOrPaidOut(game, rewards));
        EXPECT_EQ(Saved().Inventory.SafeCash.Amount(), money);
    }
    EXPECT_EQ(Saved().CharacterSet.Characters.at(0)->Skills.at(0)->Level, 3);
}

TEST_F(ContentServiceTest, AnEarlyGrantWaitsForItsHero) {
    // `pull` belongs to a gadget that hasn't been granted yet either, so on Ann's arrival the
    // gadget must be there before its skill.
    for (const char* skill : {"pull", "kick"}) Grant<SkillContent>(SkillId(skill), 2);
    // A later, lower grant doesn't weaken the waiting one: `kick` still arrives at level 2.
    Grant<SkillContent>(SkillId("kick"), 1);
    Grant<CharacterSkinContent>(CharacterSkinId("ann_2"));
    // The receipt comes at once, but there is no obtained signal while the gadget waits.
    EXPECT_EQ(GrantGadget("hook", true), Log{"Receipt GadgetContent Test"});
    GrantGadget("drone", true);
    // A waiting entry whose name matches no configured skill must not stop the others from being
    // delivered.
    Saved().InternalStats.Data["Waiting skill of an older game"] = 1;
    // The second round would show a waiting grant that is delivered twice or a list that grows.
    for (int i = 0; i < 2; ++i) {  // only granted once
        Grant<CharacterContent>(CharacterId("ann"), 1);
        ASSERT_EQ(Saved().CharacterSet.Characters.size(), 1u);
        const CharacterState& ann = *Saved().CharacterSet.Characters[0];
        EXPECT_EQ(ann.SkinSet.Skins.size(), 2u);
        EXPECT_EQ(ann.GadgetSet.EquippedGadgets, std::vector{GadgetId("hook")});
        EXPECT_EQ(ann.GadgetSet.Gadgets.at(0)->Skills.at(0)->Level, 2);
        ASSERT_EQ(ann.Skills.size(), 1u);
        EXPECT_EQ(ann.Skills[0]->Level, 2);
    }
    // Ann's arrival doesn't consume what waits for Bob.
    EXPECT_TRUE(Saved().InternalStats.Data.Contains("Waiting gadget drone"));
}

TEST_F(ContentServiceTest, AGadgetReplacesItsFamily) {
    Grant<CharacterContent>(CharacterId("ann"), 1);
    const std::string receipt = "Receipt GadgetContent Test";
    EXPECT_EQ(GrantGadget("hook", true), (Log{"GadgetObtainedSignal hook", "GadgetEquippedSignal hook", receipt}));
    // Without the flag `lasso` is owned but `hook` stays equipped. Granting it again with the flag
    // makes the swap, and the old gadget is reported as unequipped before the new one is equipped.
    EXPECT_EQ(GrantGadget("lasso", false), (Log{"GadgetObtainedSignal lasso", receipt}));
    EXPECT_EQ(GrantGadget("lasso", true), (Log{"GadgetObtainedSignal lasso", "GadgetUnequippedSignal hook",
                                               "GadgetEquippedSignal lasso", receipt}));
    // `hook` is no longer equipped, yet its skill can still be raised. A gadget is found by its
    // skill through ownership and not through equipment.
    EXPECT_EQ(Grant<SkillContent>(SkillId("pull"), 3)[0], "GadgetSkillObtainedSignal pull 3");
    EXPECT_TRUE(Get<IGadgetProvider>().Find(SkillId("pull"))->HasSkill(SkillId("pull")));
    EXPECT_EQ(Saved().CharacterSet.Characters[0]->GadgetSet.EquippedGadgets, std::vector{GadgetId("lasso")});
}

TEST_F(ContentServiceTest, ClothesAreUnlockedUntilTheyAreOwned) {
    CustomizationInventorySetState& clothes = Saved().CustomizationInventorySet;
    const CustomizationItemId cap("cap"), hat("hat");
    Grant<CustomizationItemUnlockerContent>(cap);
    Grant<CustomizationItemUnlockerContent>(cap);
    Grant<CustomizationItemObtainedContent>(hat, CustomizationItemType::Head, true);
    // Granting an owned item without the flag doesn't take it off, and it isn't listed a second
    // time.
    Grant<CustomizationItemObtainedContent>(hat, CustomizationItemType::Head, false);
    // An unlocker for an item that is already owned leaves no trace, so `cap` stays alone in the
    // unlocked list, once in spite of two grants.
    Grant<CustomizationItemUnlockerContent>(hat);
    EXPECT_EQ(clothes.UnlockedItemSet, std::vector{cap});
    EXPECT_EQ(clothes.ObtainedItemSet, std::vector{hat});
    EXPECT_EQ(*clothes.EquippedItems.Items.Find(CustomizationItemType::Head), hat);
}

// These contents are recognised by the first signal they cause.
TEST_F(ContentServiceTest, UnsavedContentsAreReported) {
    EXPECT_EQ(Grant<WeaponContent>(WeaponId("Bat"), 1)[0], "WeaponObtainedSignal");
    EXPECT_EQ(Grant<HealContent>(20)[0], "PlayerHealSignal");
    EXPECT_EQ(Grant<CharacterSkinProgressionRewardContent>(CharacterSkinId("ann_2"))[0],
              "CharacterSkinProgressionRewardCollectedMetric");
}

// cash 10 · safe 5 · heal · cash 20 · heal · token 2 · cash 1 · token 3
TEST(ContentMerger, AddsUpMoneyAndLeavesTheRest) {
    Contents contents{Money<Cash>(10),
                      Money<SafeCash>(5),
                      std::make_shared<HealContent>(1),
                      Money<Cash>(20),
                      std::make_shared<HealContent>(2),
                      Money<HeroToken>(2),
                      Money<Cash>(1),
                      Money<HeroToken>(3)};
    Contents merged = ContentMerger().Combine(contents);
    // Eight contents become six: the three `Cash` entries join at the place of the first, 10 + 20
    // + 1 = 31. The heals stay separate, and so do the tokens, which is why the last entry is 3
    // and not 5.
    ASSERT_EQ(merged.size(), 6u);
    // The list that was passed in shrinks as well, so callers can't count on its old length.
    EXPECT_EQ(contents.size(), 6u);
    auto amount = [](const Contents& list, std::size_t i) {
        // The cast is to a reference, so an index that hits a heal throws instead of reading a
        // wrong object.
        return dynamic_cast<ResourceContent&>(*list[i]).Resource->Amount();
    };
    EXPECT_EQ(amount(merged, 0), 31);
    EXPECT_EQ(amount(merged, 1), 5);
    EXPECT_EQ(amount(merged, 5), 3);
    // The sum goes into a content of its own; the original still holds 10.
    EXPECT_EQ(amount(contents, 0), 10);
}

}  // namespace
}  // namespace game
