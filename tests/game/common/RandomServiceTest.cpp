/*
 * Checks seeded number services and the helpers that pick items at random. Two services with one
 * seed are drawn in lockstep, so each draw from one must be matched by the same draw from the
 * other. Chance alone could hide an error in the picks, so they are repeated in a loop.
 */
#include <gtest/gtest.h>

#include "game/common/random/RandomUtility.h"

namespace game {
namespace {

TEST(RandomServiceTest, TheSameSeedGivesTheSameNumbersWithinBounds) {
    auto one = RandomServiceProvider::Create(42), other = RandomServiceProvider::Create(42);
    for (int i = 0; i < 200; ++i) {
        int drawn = one->Range(-2, 3);
        EXPECT_EQ(drawn, other->Range(-2, 3));
        EXPECT_TRUE(drawn >= -2 && drawn < 3);
        // With the bounds reversed the first is still the inclusive one: 5 may come up, 2 may not.
        double real = one->Range(5.0, 2.0);
        EXPECT_EQ(real, other->Range(5.0, 2.0));
        EXPECT_TRUE(real > 2 && real <= 5);
        EXPECT_FALSE(one->CheckChanceInPercents(0) || other->CheckChanceInPercents(0));
        EXPECT_TRUE(one->CheckChance(1) && other->CheckChance(1));
    }
    EXPECT_EQ(one->Range(3, 3), 3);
}

TEST(RandomServiceTest, ASetSeedRepeatsTheDefaultService) {
    Guid seed = Guid::New();
    RandomSeedProvider::SetGuidSeed(seed);
    float first = RandomServiceProvider::GetDefault()->Value();
    RandomSeedProvider::SetGuidSeed(seed);
    EXPECT_EQ(RandomServiceProvider::GetDefault()->Value(), first);
}

TEST(RandomServiceTest, PicksByWeightAndWithoutRepeating) {
    // A weight of zero is never picked; if all are zero, the index falls back to 0.
    const float onlyLast[] = {0, 0, 5}, none[] = {0, 0};
    const int items[] = {7, 7, 8, 9};
    for (int i = 0; i < 50; ++i) {
        EXPECT_EQ(RandomUtility::GetWeightedRandomIndex(onlyLast), 2);
        EXPECT_EQ(RandomUtility::GetWeightedRandomIndex(none), 0);
        // The four items hold three distinct values, so a set of 3 must be 7, 8, 9 and a set of 4
        // throws.
        std::vector<int> set = RandomUtility::GetRandomSet<int>(items, 3);
        std::sort(set.begin(), set.end());
        EXPECT_EQ(set, (std::vector<int>{7, 8, 9}));
    }
    EXPECT_THROW(RandomUtility::GetRandomSet<int>(items, 4), ArgumentOutOfRangeError);
    EXPECT_THROW(RandomUtility::GetRandom(std::vector<int>{}), std::out_of_range);
}

}  // namespace
}  // namespace game
