/*
 * Checks weighted and plain random picks, shuffling, and the choice of an element for a level in a
 * looping list. Scripted draws make the weighted picks exact, while a seeded service serves the
 * tests that check only properties of the result. Picks come back as pointers into the source
 * list, so the list must outlive them.
 */
#include "game/common/EnumerableExtensions.h"

#include <gtest/gtest.h>

#include <string>

#include "engine/base/Errors.h"
#include "game/common/random/DefaultRandomService.h"

namespace game {
namespace {

using Extensions = EnumerableExtensions;

/// Returns the given integers one after the other.
struct Drawn : IRandomService {
    // The bounds passed to Range are ignored, so the draws must suit the caller's range. Asking
    // for more than were given throws from at().
    explicit Drawn(std::vector<int> draws) : Draws(std::move(draws)) {}
    int Range(int, int) override { return Draws.at(At++); }
    double Range(double, double) override { return 0; }
    float Range(float, float) override { return 0; }
    double NextGaussian(double, double) override { return 0; }
    float NextGaussian(float, float) override { return 0; }
    bool CheckChance(double) override { return false; }
    bool CheckChanceInPercents(int) override { return false; }
    Vector2 InsideUnitCircle() override { return Vector2{0}; }
    Vector3 InsideUnitSphere() override { return Vector3{0}; }
    float Value() override { return 0; }
    std::vector<int> Draws;
    std::size_t At = 0;
};
int Itself(int weight) { return weight; }

// Digits are joined without a separator, so it reads clearly only for single-digit items.
template <class T> std::string Text(const std::vector<T*>& list) {
    std::string text;
    for (T* item : list) text += std::to_string(*item);
    return text;
}

TEST(EnumerableExtensions, PicksByWeight) {
    std::vector<int> weights{3, 0, 2};
    // The running totals are 3, 3 and 5: draw 2 is below 3 and picks the first item, while 3 and 4
    // skip the zero weight and pick the last.
    for (auto [draw, picked] : {std::pair{2, 0}, {3, 2}, {4, 2}}) {
        Drawn random({draw});
        EXPECT_EQ(Extensions::SelectWeightedRandom(weights, Itself, &random),
                  &weights[static_cast<std::size_t>(picked)]);
    }
    Drawn random({4, 0});
    // Asking for as many as there are returns the items in list order, still without the one of
    // weight 0.
    EXPECT_EQ(Text(Extensions::SelectWeightedRandom(weights, Itself, &random, 3)), "32");  // without a random number
    // The order is that of drawing: 4 falls on the item of weight 2, which leaves 3 for the second
    // pick.
    EXPECT_EQ(Text(Extensions::SelectWeightedRandom(weights, Itself, &random, 2)), "23");
    EXPECT_THROW(Extensions::SelectWeightedRandom(std::vector{0, 0}, Itself, &random), InvalidOperationError);
    EXPECT_THROW(Extensions::SelectWeightedRandom(std::vector<int>{}, Itself, &random), InvalidOperationError);
}

TEST(EnumerableExtensions, PicksAndShuffles) {
    DefaultRandomService random(1);
    std::vector<int> numbers{1, 2, 3, 4, 5, 6, 7, 8};
    for (int i = 0; i < 50; ++i) {
        EXPECT_EQ(*Extensions::SelectRandom(
                      numbers, [](int n) { return n % 5 == 0; }, &random),
                  5);
        auto some = Extensions::SelectRandom(numbers, &random, 3);
        // The set holds pointers, so a size of 3 means no item was picked twice.
        EXPECT_EQ(std::set(some.begin(), some.end()).size(), 3u);
        auto shuffled = Extensions::Shuffle(numbers, &random);
        EXPECT_TRUE(std::is_permutation(shuffled.begin(), shuffled.end(), numbers.begin()));
    }
    // Asking for more than there are gives the whole list in its order.
    EXPECT_EQ(Text(Extensions::SelectRandom(numbers, &random, 9)), "12345678");
    // An empty list gives null here, whereas the weighted pick throws.
    EXPECT_EQ(Extensions::SelectRandom(std::vector<int>{}, &random), nullptr);
}

// A: first pass only · B: always · C: repetitions only      A B | B C | B C | …
TEST(EnumerableExtensions, LoopsThroughLevels) {
    struct Entry {
        char Name;
        LoopType Type;
    };
    std::vector<Entry> entries{{'A', LoopType::FirstPassOnly}, {'B', LoopType::Any}, {'C', LoopType::RepeatOnly}};
    auto type = [](const Entry& entry) { return entry.Type; };
    std::string first, later;
    for (int level = 1; level <= 6; ++level) {
        // Levels count from 1. The first pass takes two levels, so level 4 is the second of the
        // repeated B C, which is C.
        first += Extensions::GetElementInLoop(entries, level, type).Name;
        // With true the first pass is skipped and level 1 already gives B.
        later += Extensions::GetElementInLoop(entries, true, level, type).Name;
    }
    EXPECT_EQ(first, "ABBCBC");
    EXPECT_EQ(later, "BCBCBC");
    entries = {{'A', LoopType::FirstPassOnly}};
    try {
        // Level 2 is past the first pass, and no entry is left to repeat.
        Extensions::GetElementInLoop(entries, 2, type);
        ADD_FAILURE();
    } catch (const InvalidOperationError& error) {
        EXPECT_STREQ(error.what(), "Not found element in dataset 0 0");
    }
}

}  // namespace
}  // namespace game
