#include "engine/base/Math.h"

#include <gtest/gtest.h>

#include <cmath>
#include <limits>

#include "engine/base/Geometry.h"

namespace {

using namespace engine;

void ExpectNear(Vector3 a, Vector3 b) {
    EXPECT_NEAR(a.x, b.x, 1e-4f);
    EXPECT_NEAR(a.y, b.y, 1e-4f);
    EXPECT_NEAR(a.z, b.z, 1e-4f);
}

TEST(Math, Rounds) {
    struct {
        double Value;
        int HalfEven, Truncated, Floor, Ceil;
    } cases[] = {{0.5, 0, 0, 0, 1},
                 {1.5, 2, 1, 1, 2},
                 {2.5, 2, 2, 2, 3},
                 {-0.5, 0, 0, -1, 0},
                 {-1.5, -2, -1, -2, -1},
                 {2.51, 3, 2, 2, 3},
                 {1e20, 2147483647, 2147483647, 2147483647, 2147483647},
                 {std::nan(""), 0, 0, 0, 0}};
    for (auto& c : cases) {
        EXPECT_EQ(RoundHalfEven(c.Value), c.HalfEven) << c.Value;
        EXPECT_EQ(Truncate(c.Value), c.Truncated) << c.Value;
        EXPECT_EQ(FloorToInt(c.Value), c.Floor) << c.Value;
        EXPECT_EQ(CeilToInt(c.Value), c.Ceil) << c.Value;
    }
}

TEST(Math, ComparesAndLimits) {
    EXPECT_TRUE(Approximately(1000000, 1000000.5f));
    EXPECT_FALSE(Approximately(1, 1.00001f));
    EXPECT_TRUE(Approximately(0, 0));
    EXPECT_EQ(Clamp(5, 8, 2), 8);  // the lower limit first
    EXPECT_EQ(InverseLerp(3, 3, 7), 0);
    EXPECT_FLOAT_EQ(DeltaAngle(350, 10), 20);
    EXPECT_FLOAT_EQ(DeltaAngle(10, 350), -20);
    EXPECT_LT(Repeat(-1e-9f, 360), 360);
}

TEST(Math, SmoothDampNeverOvershoots) {
    float at = 0, velocity = 0;
    Vector3 place{0}, speed{0};
    for (int frame = 0; frame < 120; ++frame) {
        at = SmoothDamp(at, 10, velocity, 0.3f, 1 / 60.0f);
        place = SmoothDamp(place, {10, 0, 0}, speed, 0.3f, 1 / 60.0f);
        ASSERT_LE(at, 10);
        ASSERT_NEAR(at, place.x, 1e-3f);
    }
    EXPECT_NEAR(at, 10, 0.01f);
    velocity = 0;
    EXPECT_LE(SmoothDamp(0, 1000, velocity, 0.3f, 0.1f, 5), 0.5f);
}

TEST(Math, NoiseStaysInRangeAndIsSmooth) {
    float lowest = 1, highest = 0, before = PerlinNoise(-50, 3.3f);
    for (float x = -50; x < 50; x += 0.01f) {
        float now = PerlinNoise(x, 3.3f);
        ASSERT_NEAR(now, before, 0.05f);
        lowest = std::min(lowest, now);
        highest = std::max(highest, now);
        before = now;
    }
    EXPECT_GE(lowest, 0);
    EXPECT_LE(highest, 1);
    EXPECT_GT(highest - lowest, 0.5f);
}

TEST(Geometry, KnowsShortAndUnsetVectors) {
    EXPECT_EQ(Normalized(Vector3{1e-5f, 0, 0}), Vector3(0));
    ExpectNear(Normalized(Vector3{2e-5f, 0, 0}), {1, 0, 0});
    EXPECT_TRUE(IsSamePlace(Vector3{1, 2, 3}, Vector3{1, 2, 3.000009f}));
    EXPECT_FALSE(IsSamePlace(Vector3{1, 2, 3}, Vector3{1, 2, 3.00002f}));
    Vector3 unset(-std::numeric_limits<float>::infinity());
    EXPECT_TRUE(unset == unset);
    EXPECT_EQ(Angle(Vector3{0}, Vector3{1, 0, 0}), 0);
}

//      z 0°
//      |
//      +--- x +90°
TEST(Geometry, TurnsToTheRight) {
    EXPECT_FLOAT_EQ(SignedAngle({0, 0, 1}, {1, 0, 0}), 90);
    ExpectNear(AngleAxis(90, {0, 1, 0}) * Vector3{0, 0, 1}, {1, 0, 0});
    ExpectNear(RotateTowards({0, 0, 1}, {2, 0, 0}, 30, 0.5f), Vector3{0.5f, 0, 0.8660254f} * 1.5f);
    ExpectNear(Slerp(Vector3{0, 0, 1}, {3, 0, 0}, 0.5f), Vector3{1, 0, 1} * 1.4142136f);
    ExpectNear(FromToRotation({0, 0, 1}, {0, 0, -1}) * Vector3{0, 0, 1}, {0, 0, -1});
    ExpectNear(FromToRotation({0, 3, 1}, {1, -1, 0}) * Normalized(Vector3{0, 3, 1}), Normalized(Vector3{1, -1, 0}));
    Quaternion left = AngleAxis(-80, {0, 1, 0}), right = AngleAxis(80, {0, 1, 0});
    EXPECT_NEAR(Angle(left, right), 160, 1e-3f);
    ExpectNear(RotateTowards(left, right, 80) * Vector3{0, 0, 1}, {0, 0, 1});
    ExpectNear(Slerp(left, right, 2) * Vector3{0, 0, 1}, right * Vector3{0, 0, 1});
}

TEST(Geometry, OppositeDirectionsCanBeInterpolated) {
    Vector3 half = Slerp(Vector3{0, 0, 1}, {0, 0, -1}, 0.5f);
    EXPECT_NEAR(half.z, 0, 1e-4f);
    EXPECT_NEAR(Length(half), 1, 1e-4f);
    EXPECT_NEAR(Angle(RotateTowards({0, 1, 0}, {0, -1, 0}, 45, 0), {0, 1, 0}), 45, 0.01f);
}

TEST(Geometry, MovesExactlyOntoTheTarget) {
    EXPECT_EQ(MoveTowards(Vector3{0}, {0.3f, 0, 0}, 0.4f), Vector3(0.3f, 0, 0));
    EXPECT_EQ(MoveTowards(Vector2{1, 1}, {1, 1}, 0), Vector2(1, 1));
    ExpectNear(MoveTowards(Vector3{0}, {3, 4, 0}, 1), {0.6f, 0.8f, 0});
}

}  // namespace
