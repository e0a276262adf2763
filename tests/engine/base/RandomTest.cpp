#include "engine/base/Random.h"

#include <gtest/gtest.h>

#include <array>
#include <limits>

#include "engine/base/Errors.h"
#include "engine/base/Geometry.h"
#include "engine/base/Guid.h"

namespace {

using namespace engine;

TEST(Random, DrawsEvenlyWithinItsLimits) {
    RandomGenerator generator(42);
    std::array<int, 6> counts{};
    for (int i = 0; i < 60000; ++i) ++counts.at(static_cast<std::size_t>(generator.Next(-3, 3) + 3));
    for (int count : counts) EXPECT_NEAR(count, 10000, 500);
    EXPECT_EQ(generator.Next(3, 3), 3);
    EXPECT_THROW(generator.Next(4, 3), ArgumentOutOfRangeError);
    constexpr int Least = std::numeric_limits<int>::min(), Most = std::numeric_limits<int>::max();
    bool isNegative = false, isPositive = false;
    for (int i = 0; i < 100; ++i) (generator.Next(Least, Most) < 0 ? isNegative : isPositive) = true;
    EXPECT_TRUE(isNegative && isPositive);
}

TEST(Random, TheSameSeedGivesTheSameNumbers) {
    auto play = [](std::uint32_t seed) {
        Random::SetSeed(seed);
        return std::pair(Random::Range(0.0f, 100.0f), Guid::New());
    };
    auto first = play(7);
    EXPECT_EQ(play(7), first);
    EXPECT_NE(play(8).first, first.first);
    EXPECT_NE(play(8).second, first.second);
}

TEST(Random, PointsFillTheBall) {
    Vector3 sum{0};
    for (int i = 0; i < 10000; ++i) {
        Vector3 point = Random::InsideUnitSphere();
        ASSERT_LE(Length(point), 1.0001f);
        ASSERT_LE(Length(Random::InsideUnitCircle()), 1.0001f);
        sum += point;
    }
    EXPECT_LT(Length(sum / 10000.0f), 0.05f);
}

TEST(Guid, ReadsWhatItWrites) {
    Guid guid = Guid::New();
    EXPECT_EQ(Guid::FromText(guid.ToText()), guid);
    EXPECT_EQ(Guid::FromText("0F8FAD5B-D9CB-469F-A165-70867728950E")->ToText(), "0f8fad5b-d9cb-469f-a165-70867728950e");
    for (const char* wrong : {"", "0f8fad5bd9cb469fa16570867728950e0000", "0f8fad5b-d9cb-469f-a165-70867728950g"}) {
        EXPECT_FALSE(Guid::FromText(wrong)) << wrong;
    }
}

}  // namespace
