/*
 * Drives heroes, skins, skills and cheats through services built from one JSON configuration, and
 * checks both what the objects answer and what lands in the saved state. `Heroes()` builds a new
 * set over the current save, so separate sets made in one test see the same heroes. The skill
 * helpers look Ann up through such a set and dereference the result, so a test has to add her
 * before it calls them. The expected numbers and ids follow from the configuration in the
 * fixture's constructor.
 */
#include "game/metagame/heroes/CharacterSet.h"

#include "game/metagame/core/Prices.h"
#include "game/metagame/core/Resources.h"
#include "game/metagame/core/Stat.h"
#include "game/metagame/heroes/CharacterSkin.h"
#include "game/metagame/heroes/ICharacterProvider.h"
#include "game/metagame/heroes/ICharacterSetFactory.h"
#include "game/metagame/services/ICheatService.h"
#include "game/metagame/skills/ICharacterSkillService.h"
#include "game/metagame/skills/ICharacterSkillTreeModel.h"
#include "game/metagame/skills/ISkillFactory.h"
#include "tests/game/metagame/MetagameTest.h"

namespace game {
namespace {

const CharacterId Ann("ann"), Bob("bob"), Cid("cid");

//  ann's skills:   kick ── jump ── spin      bob's: punch (default)
//                  duck ────┘
struct CharacterSetTest : MetagameTest {
    // A price sits on the level that is being left: Ann pays 5 on her way from 1 to 2, and `kick`
    // costs 50 on its way from 0. The last level has no price. The hidden hero has no levels or
    // skins, since he is expected to be refused before they matter.
    CharacterSetTest()
        : MetagameTest(R"({
            "CharacterSet": [
                {"Id": "ann", "DefaultSkin": "ann_1", "Levels": [
                    {"Level": 0}, {"Level": 1, "Stats": [{"Name": "Health", "Value": 10}],
                                   "LevelUpPrice": {"$type": "ResourcePrice", "Resources": [{"$type": "Cash", "Amount": 5}]}},
                    {"Level": 2, "Stats": [{"Name": "Health", "Value": 20}]}]},
                {"Id": "bob", "DefaultSkin": "bob_1", "DefaultSkills": ["punch"], "Levels": [{"Level": 0}, {"Level": 2}]},
                {"Id": "cid", "DefaultSkin": "cid_1", "Levels": [{"Level": 0}, {"Level": 2}]},
                {"Id": "hidden", "IsHidden": true}],
            "CharacterSkinSet": [{"Id": "ann_1", "CharacterId": "ann"}, {"Id": "ann_2", "CharacterId": "ann"},
                                 {"Id": "bob_1", "CharacterId": "bob"}, {"Id": "cid_1", "CharacterId": "cid"}],
            "CharacterSkillSet": [
                {"Id": "kick", "CharacterId": "ann", "UnlockSkills": ["jump"], "Levels": [
                    {"Level": 0, "LevelUpPrice": {"$type": "ResourcePrice", "Resources": [{"$type": "Cash", "Amount": 50}]}},
                    {"Level": 2}]},
                {"Id": "duck", "CharacterId": "ann", "UnlockSkills": ["jump"], "Levels": [{"Level": 0}, {"Level": 2}]},
                {"Id": "jump", "CharacterId": "ann", "UnlockSkills": ["spin"], "Levels": [{"Level": 0}, {"Level": 2}]},
                {"Id": "spin", "CharacterId": "ann", "IsUltimate": true, "Levels": [{"Level": 0}, {"Level": 2}]},
                {"Id": "punch", "CharacterId": "bob", "Levels": [{"Level": 0}, {"Level": 2}]}],
            "GadgetSkillSet": []
        })") {}
    // The set is built over the save rather than stored in the fixture, so a call after
    // `Storage.Restart()` works on the restored state.
    CharacterSet Heroes() { return Get<ICharacterSetFactory>().Create({Storage.Get(), &Storage.Get()->CharacterSet}); }
    // Reads the save and not the set, so a selection that was changed in memory alone would be
    // noticed. "-" stands for no selected hero.
    std::string Selected() { return std::string(Saved().CharacterSet.SelectedCharacter.Value().value_or("-")); }
    // Joins the ids in the order the model returns them, with a space after the last one too, so
    // the comparisons check order as well as content.
    std::string Unlocked() {
        std::string names;
        for (const auto& skill : Get<ICharacterSkillTreeModel>().GetUnlockedSkills(*Heroes().FindCharacter(Ann))) {
            names += std::string(*skill->Id().Value()) + " ";
        }
        return names;
    }
    // Asks the skill tree, which looks at ownership and parents but not at money: `kick` passes
    // here without the 50 it costs. The skill service adds the price to the question.
    bool CanObtain(const char* skill) {
        return Get<ICharacterSkillTreeModel>().CanObtainSkill(*Heroes().FindCharacter(Ann), SkillId(skill));
    }
};

TEST_F(CharacterSetTest, TheFirstHeroIsSelectedAndLevelsNeverFall) {
    CharacterSet heroes = Heroes();
    EXPECT_EQ(heroes.SelectedCharacter(), nullptr);
    heroes.AddCharacter(Ann, 1);
    heroes.AddCharacter(Bob, 2);
    // Adding a hero again returns the one already there with the higher of both levels: 2 and 1
    // give 2.
    EXPECT_EQ(heroes.AddCharacter(Bob, 1)->Level(), 2);
    EXPECT_EQ(Selected(), "ann");
    // Two heroes after three calls: the repeated one must not get a second health entry.
    EXPECT_EQ(Saved().CharacterSet.CharacterHealthSet.size(), 2u);
    EXPECT_EQ(heroes.GetCharacterHealthNormalized(Bob), 1);
    EXPECT_TRUE(heroes.FindCharacter(Bob)->HasSkill(SkillId("punch")));
    EXPECT_EQ(heroes.FindCharacter(Bob)->CurrentSkin()->Id(), CharacterSkinId("bob_1"));
    // Cid is configured but was not added, so he can't be selected. The check at the end makes
    // sure that neither failure disturbed Ann's selection.
    EXPECT_EQ(Failure([&] { heroes.SelectCharacter(Cid); }), "The character with id cid can't be selected now");
    EXPECT_EQ(Failure([&] { heroes.AddCharacter(CharacterId("hidden"), 1); }),
              "The character with id hidden does not exists in game");
    EXPECT_EQ(Selected(), "ann");
}

TEST_F(CharacterSetTest, ALentHeroReturnsHisPlaceToThePreviousOne) {
    CharacterSet heroes = Heroes();
    // With no other hero to return to, removing the lent one must clear the selection and not
    // leave the id of a hero who is gone.
    heroes.AddTemporaryCharacter(Cid, 1);
    heroes.SelectCharacter(Cid);
    heroes.RemoveTemporaryCharacter(Cid);
    EXPECT_EQ(Selected(), "-");  // nobody is left

    heroes.AddCharacter(Ann, 1);
    heroes.AddCharacter(Bob, 1);
    heroes.SelectCharacter(Bob);
    heroes.AddTemporaryCharacter(Cid, 1);
    heroes.SelectCharacter(Cid);
    // The second selection must not record Cid as his own predecessor, or there would be no way
    // back to Bob after the removal.
    heroes.SelectCharacter(Cid);
    heroes.RemoveTemporaryCharacter(Cid);
    EXPECT_EQ(Selected(), "bob");
    // The lent hero's health entry goes with him, which leaves those of Ann and Bob.
    EXPECT_EQ(Saved().CharacterSet.CharacterHealthSet.size(), 2u);
    // Removing a hero as temporary does nothing when he is owned, so Bob keeps his full health.
    heroes.RemoveTemporaryCharacter(Bob);  // he wasn't lent
    EXPECT_EQ(heroes.GetCharacterHealthNormalized(Bob), 1);

    heroes.AddTemporaryCharacter(Cid, 2);
    // A permanent grant turns the loan into ownership without lowering the level: lent at 2 and
    // granted at 1, he stays at 2, and the removal that follows has no effect.
    heroes.AddCharacter(Cid, 1);  // now he stays
    heroes.RemoveTemporaryCharacter(Cid);
    EXPECT_EQ(heroes.FindCharacter(Cid)->Level(), 2);
    EXPECT_EQ(Saved().CharacterSet.CharacterHealthSet.size(), 3u);
}

TEST_F(CharacterSetTest, AHeroGrowsUpToHisHighestLevel) {
    std::shared_ptr<Character> ann = Heroes().AddCharacter(Ann, 1);
    EXPECT_EQ(dynamic_cast<ResourcePrice&>(*ann->LevelUpPrice()).FindResource<Cash>()->Amount(), 5);
    ann->LevelUp();
    // A level above the highest is answered with the stats of the highest one, so 9 gives the 20
    // of level 2.
    EXPECT_EQ(ann->GetStats(9).at(0).Value, 20);
    // At the top the price is an object that is zero, not a null pointer, so callers can ask it
    // without a check. Levelling up there is still an error.
    EXPECT_TRUE(ann->LevelUpPrice()->IsZero());
    EXPECT_EQ(Failure([&] { ann->LevelUp(); }), "The character can't level up now");
    // `ann_1` came with the hero as her default skin, which leaves `ann_2`.
    EXPECT_EQ(ann->GetNotObtainedSkins().at(0)->Id(), CharacterSkinId("ann_2"));
    // The provider also returns heroes the player doesn't have, so ownership has to be asked from
    // `IsObtained()`. The three are Ann, Bob and Cid; the hidden one is left out.
    EXPECT_EQ(Get<ICharacterProvider>().GetAll().size(), 3u);
    EXPECT_FALSE(Get<ICharacterProvider>().Get(Cid)->IsObtained());
}

TEST_F(CharacterSetTest, SkillsUnlockOthers) {
    std::shared_ptr<Character> ann = Heroes().AddCharacter(Ann, 1);
    // No skill unlocks `kick` or `duck`, so these two roots are open from the start.
    EXPECT_EQ(Unlocked(), "kick duck ");
    ann->AddSkill(SkillId("kick"), 1);
    // Four different reasons to refuse: `kick` is owned, `jump` still lacks `duck`, `punch`
    // belongs to Bob, and the last id isn't configured, which gives false and not an exception.
    EXPECT_FALSE(CanObtain("kick") || CanObtain("jump") || CanObtain("punch") || CanObtain("unknown"));
    ann->AddSkill(SkillId("jump"), 1);  // before it was unlocked
    // `AddSkill` doesn't check the tree, so `jump` is now owned while one of its parents is
    // missing. It stays out of the unlocked list, yet it already opens `spin`.
    EXPECT_EQ(Unlocked(), "kick duck spin ");
    // Being unlocked isn't enough to be obtained: `spin` has its direct parent, but `duck` further
    // up is missing. Once `duck` is added, the whole path is there.
    EXPECT_FALSE(CanObtain("spin"));
    ann->AddSkill(SkillId("duck"), 1);
    EXPECT_TRUE(CanObtain("spin"));
    // The ultimate `spin` could be obtained now, but it isn't owned, and that doesn't count yet.
    EXPECT_FALSE(Heroes().HasUnlockedUltimates(Ann));

    auto children = Get<ICharacterSkillTreeModel>().GetChildSkills(*ann, SkillId("jump"));
    ASSERT_EQ(children.size(), 1u);
    EXPECT_TRUE(children[0].IsUnlocked() && !children[0].Skill()->IsObtained());
    // A skill from another hero's tree has no children here; the answer is an empty list and not
    // an error.
    EXPECT_TRUE(Get<ICharacterSkillTreeModel>().GetChildSkills(*ann, SkillId("punch")).empty());
    EXPECT_EQ(Get<ICharacterSkillTreeModel>().GetRootSkills(*ann).size(), 2u);

    // The cheat takes the skills away behind the back of `ann`, who was fetched earlier. The same
    // object must notice it and accept `kick` once more.
    Get<ICheatService>().LockAllCharacterSkills();
    EXPECT_EQ(Unlocked(), "kick duck ");
    EXPECT_TRUE(CanObtain("kick"));
    ann->AddSkill(SkillId("kick"), 1);
    EXPECT_FALSE(CanObtain("kick"));
}

TEST_F(CharacterSetTest, ASkillIsOnlyAvailableWithItsPrice) {
    Heroes().AddCharacter(Ann, 1);
    auto& skills = Get<ICharacterSkillService>();
    EXPECT_FALSE(skills.CanObtain(SkillId("kick")));
    Saved().Inventory.Cash.SetAmount(50);
    EXPECT_TRUE(skills.CanObtain(SkillId("kick")));
    // The money is there and `punch` has no price, but its owner Bob hasn't been obtained.
    EXPECT_FALSE(skills.CanObtain(SkillId("punch")));
}

TEST_F(CharacterSetTest, ALentSkillStaysOnceGranted) {
    std::shared_ptr<Character> ann = Heroes().AddCharacter(Ann, 1);
    ann->AddTemporarySkill(SkillId("kick"), 1);
    ann->AddTemporarySkill(SkillId("duck"), 1);
    // Lending a skill again adds no second entry, so two skills are expected and not three.
    ann->AddTemporarySkill(SkillId("duck"), 2);  // he already has it
    EXPECT_EQ(ann->Skills().size(), 2u);
    // The grant makes the lent `kick` permanent and raises it from 1 to 2. `duck` stays a loan, so
    // it is the one that disappears when the loans are cleared.
    ann->AddSkill(SkillId("kick"), 2);
    Get<ICharacterSkillService>().RemoveAllTemporary();
    Storage.Restart();
    // The hero is fetched anew, so that the checks read what was saved and not what the old object
    // remembers.
    ann = Heroes().FindCharacter(Ann);
    ASSERT_EQ(ann->Skills().size(), 1u);
    EXPECT_EQ(ann->Skills()[0]->Id(), SkillId("kick"));
    EXPECT_EQ(ann->Skills()[0]->Level(), 2);
    EXPECT_TRUE(CanObtain("duck"));
}

TEST_F(CharacterSetTest, EachIdHasOneSkill) {
    auto& factory = Get<ISkillFactory>();
    // The factory shares one object per id. The skill that was made before Ann had it is the very
    // object she receives, so earlier holders see it become obtained.
    std::shared_ptr<Skill> kick = factory.CreateNotObtained(SkillId("kick"));
    std::shared_ptr<Character> ann = Heroes().AddCharacter(Ann, 1);
    EXPECT_EQ(ann->AddSkill(SkillId("kick"), 1), kick);
    // Levelling up through the early pointer must reach Ann's saved skill, from 1 to 2. That is
    // the last configured level, so the next attempt fails.
    kick->LevelUp();
    EXPECT_EQ(Saved().CharacterSet.Characters[0]->Skills.at(0)->Level, 2);
    EXPECT_EQ(Failure([&] { kick->LevelUp(); }), "The skill can't level up now");
    EXPECT_EQ(Failure([&] { factory.CreateNotObtained(SkillId("fly")); }),
              "The skill with id fly does not exists in game");
    factory.Remove(SkillId("kick"));
    // After the removal the factory makes another object. `kick` still holds the old one, so its
    // address can't be reused and the comparison is reliable.
    EXPECT_NE(factory.CreateNotObtained(SkillId("kick")), kick);
}

TEST_F(CharacterSetTest, CheatsLeaveTheDefaultSkin) {
    Heroes().AddCharacter(Ann, 1);
    auto& cheats = Get<ICheatService>();
    cheats.UnlockAllCharacterSkins();
    CharacterSkinSetState& skins = Saved().CharacterSet.Characters[0]->SkinSet;
    // Written straight into the save, so that locking `ann_2` below takes away the skin in use.
    skins.SelectedSkin = CharacterSkinId("ann_2");
    // The default skin can't be locked, even when another one is worn: both remain.
    cheats.LockCharacterSkin(CharacterSkinId("ann_1"));
    EXPECT_EQ(skins.Skins.size(), 2u);
    cheats.LockCharacterSkin(CharacterSkinId("ann_2"));
    EXPECT_EQ(skins.Skins.size(), 1u);
    // Losing the worn skin puts the default one back on, so the selection doesn't point to a skin
    // that isn't owned.
    EXPECT_EQ(skins.SelectedSkin, CharacterSkinId("ann_1"));
    cheats.UnlockAllCharacterSkills();
    // The four are Ann's own skills, ultimate included. Bob's `punch` isn't among them.
    EXPECT_EQ(Saved().CharacterSet.Characters[0]->Skills.size(), 4u);
    cheats.LockCharacterSkill(SkillId("jump"));
    EXPECT_FALSE(Heroes().FindCharacter(Ann)->HasSkill(SkillId("jump")));
}

}  // namespace
}  // namespace game
