/*
 * Checks that sorting keeps equal items in order, that a partial sort leaves the rest alone, and
 * that the list helpers rotate, shuffle and dispose as expected.
 */
#include "game/common/QuickSort.h"

#include <gtest/gtest.h>

#include <vector>

#include "engine/base/Errors.h"
#include "game/common/ListUtility.h"

namespace game {
namespace {

TEST(QuickSort, IsStableAtEveryLength) {
    Random::SetSeed(1);
    // Looks at the key only. The second number is the item's original place, which is_sorted does
    // compare, so equal keys out of order fail the test.
    auto compare = [](std::pair<int, int> a, std::pair<int, int> b) { return a.first - b.first; };
    for (int length = 0; length < 200; ++length) {
        std::vector<std::pair<int, int>> list;
        for (int i = 0; i < length; ++i) list.emplace_back(Random::Range(0, 10), i);
        QuickSort::Sort(list, compare);
        ASSERT_TRUE(std::is_sorted(list.begin(), list.end())) << length;
    }
    std::vector<std::pair<int, int>> part{{3, 0}, {2, 0}, {1, 0}, {0, 0}};
    // The end is exclusive: only places 1 and 2 are sorted, giving 3, 1, 2, 0.
    QuickSort::Sort(part, compare, 1, 3);
    EXPECT_EQ(part[0].first * 1000 + part[1].first * 100 + part[2].first * 10 + part[3].first, 3120);
}

TEST(ListUtility, MovesTheLastOnesToTheFront) {
    std::vector<int> list{1, 2, 3};
    // 4 wraps around a list of 3, so one item moves.
    ListUtility::MoveForward(list, 4);
    EXPECT_EQ(list, (std::vector{3, 1, 2}));
    ListUtility::Shuffle(list);
    EXPECT_TRUE(std::is_permutation(list.begin(), list.end(), std::vector{1, 2, 3}.begin()));
}

TEST(ListUtility, KeepsASetIfOneItemFails) {
    struct Thing : IDisposable {
        void Dispose() override {
            if (Fails) throw Error("stuck");
            IsOver = true;
        }
        bool Fails = false, IsOver = false;
    };
    Thing things[2];
    std::set<IDisposable*> set{&things[0], &things[1]};
    things[1].Fails = true;
    EXPECT_THROW(ListUtility::DisposeAndClear(set), Error);
    // The set is kept whole after a failure, so a retry may dispose an item again.
    EXPECT_EQ(set.size(), 2u);
    things[1].Fails = false;
    ListUtility::DisposeAndClear(set);
    EXPECT_TRUE(things[0].IsOver && things[1].IsOver && set.empty());
}

}  // namespace
}  // namespace game
