#include "game/vehicles/simulation/MathExtentions.h"

#include <gtest/gtest.h>

namespace game {
namespace {

using M = MathExtentions;

TEST(MathExtentionsTest, CountsInCircles) {
    for (const auto& [value, expected] : {std::pair{5, 0}, {-1, 4}, {4, 4}, {-11, 4}, {12, 2}})
        EXPECT_EQ(M::Repeat(value, 0, 4), expected) << value;
    EXPECT_EQ(M::Repeat(360.0f, 0.0f, 360.0f), 0);
    EXPECT_EQ(M::Repeat(-10.0f, 0.0f, 360.0f), 350);
    EXPECT_EQ(M::Repeat(190.0f, -180.0f, 180.0f), -170);
}

TEST(MathExtentionsTest, BytesHoldWhatIsInRange) {
    EXPECT_EQ(M::ToByte01(1.2f), 255);
    EXPECT_EQ(M::ToByte01(-1), 0);
    EXPECT_EQ(M::ToByte(1), 255);
    EXPECT_EQ(M::ToByte(-1), 0);
    EXPECT_EQ(M::ToFloat(128), 0);
    for (const float value : {-0.9f, -0.1f, 0.3f, 0.8f}) EXPECT_NEAR(M::ToFloat(M::ToByte(value)), value, 0.01f);
    EXPECT_NEAR(M::ToFloat01(M::ToByte01(0.3f)), 0.3f, 0.01f);
}

// Twice as many frames lead to the same place.
TEST(MathExtentionsTest, FollowsEvenlyWhateverTheFramesTake) {
    const auto follow = [](int frames) {
        Vector3 at{0};
        const float time = 1 / static_cast<float>(frames);
        for (int i = 0; i < frames; ++i) {
            const float from = static_cast<float>(i) * time * 10, to = from + time * 10;
            at = VectorExtentions::SuperSmoothLerp(at, {from, 0, 0}, {to, 0, 0}, time, 3);
        }
        return at.x;
    };
    EXPECT_NEAR(follow(30), follow(60), 0.001f);
    EXPECT_GT(follow(30), 6);
    EXPECT_LT(follow(30), 9);
}

}  // namespace
}  // namespace game
