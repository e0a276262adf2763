/*
 * Game events are fed as metrics to progression counters and skin unlockers, and the tests check
 * which of them count. ConsumeMetric tells whether an event counted, and for counters it also
 * hands out the experience. Progress lives in state objects shared with the test, so it can be
 * read from outside. Counters and unlockers are chosen by configuration, written in place or read
 * from JSON. A set of unlockers has to be refreshed before it can be used.
 */
#include "game/metagame/districts/Goals.h"

#include <gtest/gtest.h>

#include "tests/game/fakes/AuthoredGameConfig.h"

#include "engine/base/JsonReader.h"
#include "game/metagame/configuration/IGameConfigProvider.h"
#include "game/metagame/configuration/data/GameConfig.h"
#include "game/metagame/districts/CharacterSkinGoalFactory.h"
#include "game/metagame/districts/DistrictProgressionConfigProvider.h"
#include "game/metagame/districts/DistrictProgressionConfiguration.h"
#include "game/metagame/districts/DistrictProgressionCounterFactory.h"
#include "game/metagame/districts/IProgressionCounter.h"
#include "game/metagame/districts/ProgressionCounterConfig.h"
#include "game/metagame/districts/ProgressionCounterFactoryHelper.h"
#include "game/metagame/heroes/CharacterSkinConfiguration.h"
#include "game/metagame/heroes/CharacterSkinProgressionRewardCollectedMetric.h"
#include "game/metagame/heroes/CharacterSkinUnlockerSet.h"
#include "game/metagame/heroes/CharacterSkinUnlockers.h"
#include "game/metagame/state/ActivityStates.h"

namespace game {
namespace {

const DistrictId Harbour("Harbour"), Hills("Hills");

TEST(ProgressionCounters, CountOnlyTheirOwnEvents) {
    const KillEnemyMetric killAtHarbour(Harbour), killInHills(Hills);
    const CompleteMissionMetric side(MissionFamily::Side, MissionType::Fight, true, Harbour);
    // This mission and the one without a reward screen differ from the side mission in one
    // argument each, so a wrongly counted one points to the condition that was missed.
    const CompleteMissionMetric story(MissionFamily::Campaign, MissionType::Fight, true, Harbour);
    const CompleteMissionMetric sideWithoutReward(MissionFamily::Side, MissionType::Fight, false, Harbour);
    const OpenLootBoxMetric chest(LootBoxType::Chest, Harbour), graffiti(LootBoxType::Graffiti, Harbour);

    CompleteMissionProgressionCounterConfig sideMissions;
    sideMissions.MissionFamily = MissionFamily::Side;
    OpenLootBoxProgressionCounterConfig graffitis;
    graffitis.LootBoxType = LootBoxType::Graffiti;
    KillEnemyProgressionCounterConfig kills;
    // The configs and metrics are pointers to the locals above. Counted lists the expected metrics
    // in the order in which they are fed below.
    struct Case {
        const IProgressionCounterConfig* Config;
        DistrictId District;
        std::vector<const IGameMetric*> Counted;
    };
    // A district left empty means no limit, so the first case counts kills in both districts,
    // while the second drops the one at Harbour.
    for (const Case& c :
         {Case{&kills, {}, {&killAtHarbour, &killInHills}}, Case{&kills, Hills, {&killInHills}},
          Case{&sideMissions, Harbour, {&side}}, Case{&sideMissions, Hills, {}}, Case{&graffitis, {}, {&graffiti}}}) {
        // A new state for each case keeps the count of one case out of the next.
        auto state = std::make_shared<ProgressionCounterState>();
        auto counter = ProgressionCounterFactoryHelper::Create(state, c.Config, 7, c.District);
        std::vector<const IGameMetric*> counted;
        for (const IGameMetric* metric : std::initializer_list<const IGameMetric*>{
                 &killAtHarbour, &killInHills, &side, &story, &sideWithoutReward, &chest, &graffiti}) {
            // Starting from -1 shows that ConsumeMetric writes the experience even when it doesn't
            // count the metric: it must then be 0.
            int experience = -1;
            if (counter->ConsumeMetric(*metric, experience)) counted.push_back(metric);
            // The last entry of counted is this metric only if it was counted just now. With kills
            // in Hills, the kill at Harbour gives 0, the one in Hills 7 and the later metrics 0
            // again. The check for an empty list must come first, because back() needs an element.
            EXPECT_EQ(experience, !counted.empty() && counted.back() == metric ? 7 : 0) << metric->ToText();
        }
        EXPECT_EQ(counted, c.Counted);
        // Each counted metric moves the shared state by one, however much experience it gives.
        EXPECT_EQ(state->Current, static_cast<int>(c.Counted.size()));
    }
    EXPECT_EQ(side.ToText(),
              "CompleteMissionMetric { MissionFamily = Side, MissionType = Fight, HasRewardScreen = True, "
              "DistrictId = Harbour }");
}

TEST(ProgressionCounters, ADistrictHasItsOwn) {
    // The district and the counter are joined by the id "kills": the district gives the reward of
    // 30 and the counter set gives the type and the maximum, which stays text.
    AuthoredGameConfig config(R"({
        "DistrictProgressionSet": [{"DistrictId": "Harbour",
                                    "CounterExperienceRewards": [{"ProgressionCounterId": "kills", "ExperienceReward": 30}]}],
        "ProgressionCounterSet": {"Items": [{"$type": "KillEnemyProgressionCounterConfig", "Id": "kills", "MaxValue": "9"}]}
    })");
    DistrictProgressionConfigProvider districts(&config);
    DistrictProgressionConfiguration progression(&config, &districts);
    DistrictProgressionCounterFactory factory(&progression, &districts);
    // The id in the state picks the configuration. The count starts at 4, so one kill at Harbour
    // makes 5 and the kill in Hills adds nothing.
    auto state = std::make_shared<ProgressionCounterState>(ProgressionCounterState{ProgressionCounterId("kills"), 4});
    auto counter = factory.Create(state, Harbour);
    int experience = 0;
    EXPECT_FALSE(counter->ConsumeMetric(KillEnemyMetric(Hills), experience));
    EXPECT_TRUE(counter->ConsumeMetric(KillEnemyMetric(Harbour), experience));
    EXPECT_EQ(experience, 30);
    EXPECT_EQ(counter->Current(), 5);
    EXPECT_EQ(counter->MaxValue(), "9");
    // The fixture has no counter with this id, so the factory throws instead of returning null.
    state->Id = ProgressionCounterId("graffiti");
    EXPECT_THROW(factory.Create(state, Harbour), InvalidOperationError);
}

//   skin     unlocked by
//   red      anything
//   blue     2 opened chests
//   green    1 mission
//   gold     its progression reward
struct CharacterSkinUnlockerSetTest : testing::Test {
    // Joins the ids of the skins that can be unlocked now, with a space after each one. The
    // expected texts rely on the set keeping the order of the configuration.
    std::string Unlocked() {
        std::string skins;
        for (const auto& unlocker : Set.Unlockers()) {
            if (unlocker->CanUnlock()) skins += std::string(*unlocker->CharacterSkinId().Value()) + " ";
        }
        return skins;
    }

    // Members are built in the order of their declaration. The configuration must stay above the
    // objects that take its address, and the set must stay last because it needs the state, the
    // goals and the skins.
    AuthoredGameConfig Config{R"({"CharacterSkinUnlockerSet": {"Items": [
        {"$type": "CharacterSkinEmptyUnlockerConfig", "CharacterSkinId": "red"},
        {"$type": "CharacterSkinGoalUnlockerConfig", "CharacterSkinId": "blue", "GoalIconId": "i",
         "GoalLocalizedDescriptionKey": "d", "Goal": {"$type": "OpenLootBoxGoalConfig", "Target": 2}},
        {"$type": "CharacterSkinGoalUnlockerConfig", "CharacterSkinId": "green", "GoalIconId": "i",
         "GoalLocalizedDescriptionKey": "d", "Goal": {"$type": "CompleteMissionGoalConfig", "Target": 1}},
        {"$type": "CharacterSkinProgressionRewardUnlockerConfig", "CharacterSkinId": "gold", "NameIconId": "i",
         "LocalizedNameKey": "n", "LocalizedDescriptionKey": "d"}]}})"};
    CharacterSkinConfiguration Skins{&Config};
    CharacterSkinGoalFactory Goals{&Config};
    std::shared_ptr<CharacterSkinUnlockerSetState> State = std::make_shared<CharacterSkinUnlockerSetState>();
    CharacterSkinUnlockerSet Set{State, &Goals, &Skins};
};

TEST_F(CharacterSkinUnlockerSetTest, SkinsAreUnlockedByReachedGoals) {
    // Before the first Refresh there is no list of unlockers to return, and asking for it throws.
    EXPECT_THROW(Set.Unlockers(), InvalidOperationError);
    Set.Refresh();
    EXPECT_EQ(Unlocked(), "red ");
    const OpenLootBoxMetric chest(LootBoxType::Chest, Harbour);
    // The first of the two chests needed for blue: the metric is consumed, but the skin stays
    // locked.
    EXPECT_TRUE(Set.ConsumeMetric(chest));
    EXPECT_FALSE(Set.ConsumeMetric(OpenLootBoxMetric(LootBoxType::Graffiti, Harbour)));
    EXPECT_FALSE(Set.ConsumeMetric(KillEnemyMetric(Harbour)));
    // A repeated Refresh must neither lose progress nor add states. Blue and green keep one state
    // each, and the chest opened before still counts, so a single further one unlocks blue.
    Set.Refresh();
    EXPECT_EQ(State->GoalUnlockers.size(), 2u);
    EXPECT_EQ(Unlocked(), "red ");
    EXPECT_TRUE(Set.ConsumeMetric(chest));
    EXPECT_TRUE(Set.ConsumeMetric(chest));  // beyond the goal
    EXPECT_EQ(Unlocked(), "red blue ");
    // A mission without a reward screen doesn't move the goal of green.
    EXPECT_FALSE(Set.ConsumeMetric(CompleteMissionMetric(MissionFamily::Side, MissionType::Fight, false, Harbour)));
    EXPECT_TRUE(Set.ConsumeMetric(CompleteMissionMetric(MissionFamily::Side, MissionType::Fight, true, Harbour)));
    // Red has no progression reward unlocker, so its reward moves nothing. Gold reacts to its own
    // id.
    EXPECT_FALSE(Set.ConsumeMetric(CharacterSkinProgressionRewardCollectedMetric(CharacterSkinId("red"))));
    EXPECT_TRUE(Set.ConsumeMetric(CharacterSkinProgressionRewardCollectedMetric(CharacterSkinId("gold"))));
    EXPECT_EQ(Unlocked(), "red blue green gold ");
    // An unknown skin gives null here and doesn't throw.
    EXPECT_EQ(Set.FindUnlocker(CharacterSkinId("none")), nullptr);
}

TEST_F(CharacterSkinUnlockerSetTest, NotEverySkinHasAGoal) {
    auto state = std::make_shared<GoalState>();
    try {
        Goals.Create(CharacterSkinId("gold"), state);
        // Reached only if Create didn't throw. An exception of another type isn't caught and fails
        // the test as well.
        FAIL();
    } catch (const InvalidOperationError& error) {
        EXPECT_STREQ(error.what(),
                     "The character skin unlocker configuration for skin gold doesn't contains goal configuration.");
    }
    // Gold has an unlocker without a goal, while this skin has no unlocker at all. Both end in an
    // error.
    EXPECT_THROW(Goals.Create(CharacterSkinId("none"), state), Error);
}

}  // namespace
}  // namespace game
