/*
 * Checks how side missions count spawns, completions and reward screens, with two different
 * progress providers. The first test uses a provider that holds its state in memory, so the
 * counters can be followed. The second uses the real provider, where completing a mission isn't
 * implemented and must fail before a reward is granted or the save is written.
 */
#include <gtest/gtest.h>

#include "game/metagame/progress/ISideMissionMetaConfiguration.h"
#include "game/metagame/progress/SideMissionProgress.h"
#include "game/metagame/progress/SideMissionProgressService.h"
#include "tests/game/fakes/MemoryGameStateStorage.h"
#include "tests/game/metagame/GrantRecorder.h"

namespace game {
namespace {

struct Rewards final : ISideMissionMetaConfiguration {
    // Returns as many empty items as the count it is given, so the size of a reward tells which
    // count was passed.
    std::vector<ContentItem> GetCaseReward(int metaGameShownCount) const override {
        return std::vector<ContentItem>(static_cast<std::size_t>(metaGameShownCount));
    }
    int ShowInterstitialFromCampaignLevel() const override { return 0; }
};
struct Provider final : ISideMissionProgressProvider {
    // Wraps the same state on each call, so changes made through one progress object are seen by
    // the next.
    SideMissionProgress Get() override { return {State, &Configuration}; }
    std::shared_ptr<SideMissionProgressState> State = std::make_shared<SideMissionProgressState>();
    Rewards Configuration;
};

TEST(SideMissionProgress, CountsChainsAndTheirMissions) {
    MemoryGameStateStorage storage;
    GrantRecorder content;
    Provider provider;
    SideMissionProgressService missions(&storage, &content, &provider);
    const SideMissionChainId taxi("Taxi");
    // Returns a copy of the chain's spawn counters, indexed by mission. The entry is dereferenced
    // unchecked, so the chain must have been spawned before.
    auto attempts = [&] { return *provider.State->MissionsAttemptAmountSet.Find(taxi); };

    missions.SpawnSideMission("Taxi", 2);
    missions.SpawnSideMission("Taxi", 4);
    // The list grows as far as the highest spawned index: mission 2 makes it three long, mission 4
    // makes it five, with zeros in the gaps.
    EXPECT_EQ(attempts(), (std::vector{0, 0, 1, 0, 1}));
    EXPECT_EQ(missions.GetSideMissionSpawnAmount("Taxi", 4), 1);
    // An index past the end counts as not spawned, whereas spawning a negative one throws.
    EXPECT_EQ(missions.GetSideMissionSpawnAmount("Taxi", 5), 0);
    EXPECT_THROW(missions.SpawnSideMission("Taxi", -1), ArgumentOutOfRangeError);
    missions.ResetAnalytics("Taxi");
    // The reset zeroes the counters but keeps the length of five.
    EXPECT_EQ(attempts(), std::vector<int>(5));

    missions.SelectChain(taxi);
    EXPECT_EQ(missions.GetCurrentSideMissionChainId(), taxi);
    // Zero missions are required here, yet a chain without any completion still isn't complete.
    EXPECT_FALSE(missions.CheckChainIsComplete(taxi, 0));  // never completed
    missions.CompleteSideMission("Taxi", true, {nullptr});
    // Both calls count whatever their flag says, so the chain has 2 completed missions and the
    // level is 2.
    missions.CompleteSideMission("Taxi", false, {nullptr});
    EXPECT_TRUE(missions.CheckChainIsComplete(taxi, 2));
    EXPECT_FALSE(missions.CheckChainIsComplete(taxi, 3));
    // Completion has released the current chain, while the last accepted one is still remembered.
    EXPECT_EQ(missions.GetCurrentSideMissionChainId(), SideMissionChainId{});
    EXPECT_EQ(missions.GetLastAcceptedSideMissionChainId(), taxi);
    EXPECT_EQ(provider.Get().CurrentLevel(), 2);
    EXPECT_EQ(content.Grants[0], "CompleteSideMission 1");

    missions.PrepareMetaShow(CompleteScreenType::Cases);
    // The chest screen must not add to the number of case screens, or the reward would have 3
    // items instead of 2.
    missions.PrepareMetaShow(CompleteScreenType::Chests);
    missions.PrepareMetaShow(CompleteScreenType::Cases);
    EXPECT_EQ(provider.Get().LastCasesReward().size(), 2u);
}

TEST(SideMissionProgress, IsNotSaved) {
    MemoryGameStateStorage storage;
    GrantRecorder content;
    Rewards rewards;
    SideMissionProgressProvider provider(&storage, &rewards);
    SideMissionProgressService missions(&storage, &content, &provider);
    EXPECT_THROW(missions.CompleteSideMission("Taxi", true, {nullptr}), NotImplementedError);
    EXPECT_THROW(missions.GetProposedSideMissionChains(), NotImplementedError);
    // Preparing the screen is the one step here that does nothing quietly, so it can be called
    // with this provider.
    EXPECT_NO_THROW(missions.PrepareMetaShow(CompleteScreenType::Cash));
    EXPECT_TRUE(content.Grants.empty());
    EXPECT_EQ(storage.Saves, 0);
}

}  // namespace
}  // namespace game
