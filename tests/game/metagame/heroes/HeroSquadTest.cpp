/*
 * Builds squads from the saved member list and checks what they show, what they write back and
 * where a member's health comes from. The squad and the hero set work on the same save, so a
 * selection or a wound made through one is visible through the other. `Squad()` makes a new squad
 * on each call, which is how the tests load a saved one again. Whether health outlasts a squad
 * depends on the fixture's `Health` switch.
 */
#include "game/metagame/heroes/HeroSquad.h"

#include "engine/base/Ref.h"
#include "game/metagame/heroes/ICharacterConfiguration.h"
#include "game/metagame/heroes/ICharacterSetFactory.h"
#include "game/metagame/heroes/IPersistentHealthConfiguration.h"
#include "tests/game/metagame/MetagameTest.h"

namespace game {
namespace {

const CharacterId Ann("ann"), Bob("bob"), Gone("gone");

// The squad gets a pointer to this object, so a test changes the rule by flipping `IsOn` before it
// builds the next squad.
struct PersistentHealth final : IPersistentHealthConfiguration {
    bool Enabled() const override { return IsOn; }
    int HealthRestorePercent() const override { return 0; }
    bool IsOn = true;
};

struct HeroSquadTest : MetagameTest {
    HeroSquadTest()
        : MetagameTest(R"({
            "CharacterSet": [{"Id": "ann", "DefaultSkin": "ann_1", "Levels": [{"Level": 0}, {"Level": 1}]},
                             {"Id": "bob", "DefaultSkin": "bob_1", "Levels": [{"Level": 0}, {"Level": 1}]}],
            "CharacterSkinSet": [{"Id": "ann_1", "CharacterId": "ann"}, {"Id": "bob_1", "CharacterId": "bob"}],
            "CharacterSkillSet": [], "GadgetSkillSet": []
        })") {
        // Ann comes first and is therefore the selected hero in the tests below.
        for (CharacterId hero : {Ann, Bob}) Heroes().AddCharacter(hero, 1);
    }
    CharacterSet Heroes() { return Get<ICharacterSetFactory>().Create({Storage.Get(), &Storage.Get()->CharacterSet}); }
    HeroSquad Squad() {
        return HeroSquad({Storage.Get(), &Storage.Get()->HeroesSquad}, Heroes(), &Get<ICharacterConfiguration>(),
                         &Health);
    }
    // The ids are joined without a separator, in squad order: Ann and then Bob give "annbob".
    std::string Names(HeroSquad& squad) {
        std::string names;
        for (IHeroSquadMember* member : squad.Members().Items()) names += *member->CharacterId().Value();
        return names;
    }

    PersistentHealth Health;
};

TEST_F(HeroSquadTest, ASavedSquadReturnsWithoutDeletedHeroes) {
    // `Gone` isn't in the configuration. He is put first, so that skipping him must not stop the
    // loading of Ann.
    for (CharacterId hero : {Gone, Ann}) {
        Saved().HeroesSquad.Members.push_back(std::make_shared<HeroSquadMemberState>(HeroSquadMemberState{hero}));
    }
    HeroSquad squad = Squad();
    EXPECT_EQ(Names(squad), "ann");
    squad.AddMember(Bob);
    EXPECT_EQ(Names(squad), "annbob");
    EXPECT_TRUE(squad.FindMember(Ann)->IsSelected());
    // The selection is changed through a separate set, so the members must look it up when asked
    // instead of keeping their own flag.
    Heroes().SelectCharacter(Bob);
    EXPECT_FALSE(squad.FindMember(Ann)->IsSelected());
    EXPECT_TRUE(squad.FindMember(Bob)->IsSelected());

    // This reference doesn't keep the member alive: it turns null when the squad drops her. The
    // second removal finds nobody and does nothing.
    Ref<IHeroSquadMember> ann = squad.FindMember(Ann);
    squad.RemoveMember(Ann);
    squad.RemoveMember(Ann);
    EXPECT_EQ(ann, nullptr);
    EXPECT_EQ(squad.FindMember(Ann), nullptr);
    EXPECT_EQ(Names(squad), "bob");
    // Loaded with two, plus Bob, minus Ann: the unknown hero and Bob remain.
    EXPECT_EQ(Saved().HeroesSquad.Members.size(), 2u);  // the deleted one stays in the save
}

TEST_F(HeroSquadTest, WoundsAreKeptWhenTheyPersist) {
    {
        // The scope ends the first squad before the health is read, so 0.25 must come from the
        // save.
        HeroSquad squad = Squad();
        squad.AddMember(Ann);
        squad.FindMember(Ann)->HealthNormalized().SetValue(0.25f);
    }
    EXPECT_EQ(Heroes().GetCharacterHealthNormalized(Ann), 0.25f);
    EXPECT_EQ(Squad().FindMember(Ann)->HealthNormalized().Value(), 0.25f);
    // Without persistence a member starts at full health whatever is saved, and the new wound of
    // 0.5 isn't written back: the saved 0.25 stays as it was.
    Health.IsOn = false;
    HeroSquad squad = Squad();
    EXPECT_EQ(squad.FindMember(Ann)->HealthNormalized().Value(), 1);
    squad.FindMember(Ann)->HealthNormalized().SetValue(0.5f);
    EXPECT_EQ(Heroes().GetCharacterHealthNormalized(Ann), 0.25f);
}

}  // namespace
}  // namespace game
