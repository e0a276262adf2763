/*
 * Walks a hero unlock sequence whose current step depends on the heroes already owned, and checks
 * the parts, rewards and boost it reports until no hero is left. The owned list is read through a
 * callback on demand, so adding to it is enough to move the sequence on.
 */
#include "game/metagame/heroes/CharacterUnlock.h"

#include <gtest/gtest.h>

#include "engine/base/Errors.h"
#include "game/metagame/state/CharacterStates.h"

namespace game {
namespace {

TEST(CharacterUnlock, GoesThroughItsSequence) {
    const CharacterId ann("ann"), bob("bob"), cid("cid");
    auto state = std::make_shared<CharacterUnlockState>();
    state->UnlockSequence = {"first", {{ann, 1, 10, 5, 0.1}, {bob, 3, 20, 5, 0.2}, {cid, 6, 30, 7, 0.3}}};
    CharacterUnlock::CharacterIds have{bob, ann};
    CharacterUnlock unlock(state, [&] { return have; });
    EXPECT_EQ(unlock.NextCharacter(), cid);
    EXPECT_EQ(unlock.GetCharacterPartsRequired()->Amount(), 30);
    EXPECT_EQ(unlock.GetCampaignReward(5, 1)->Amount(), 0);  // too early
    // Halves go to the even neighbour: 7 * 0.5 = 3.5 becomes 4, while 5 * 0.5 = 2.5 becomes 2 for
    // Bob.
    EXPECT_EQ(unlock.GetCampaignReward(6, 0.5f)->Amount(), 4);
    EXPECT_EQ(unlock.GetCampaignReward(6, bob, 0.5f).Amount(), 2);
    EXPECT_THROW(unlock.GetBoostPercent(CharacterId("dan")), InvalidOperationError);
    have.push_back(cid);
    // With nobody left, the pointers are null, the required level is -1 and the boost is 0.
    EXPECT_FALSE(unlock.HasNextCharacter() || unlock.GetCharacterPartsRequired() || unlock.GetCampaignReward(9, 1));
    EXPECT_EQ(unlock.GetCampaignLevelRequired(), -1);
    EXPECT_EQ(unlock.BoostPercent(), 0);
}

}  // namespace
}  // namespace game
