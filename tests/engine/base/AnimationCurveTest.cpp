#include "engine/base/AnimationCurve.h"

#include <gtest/gtest.h>

#include "engine/base/Gradient.h"
#include "engine/base/JsonReader.h"
#include "engine/base/JsonWriter.h"

namespace {

using namespace engine;

TEST(AnimationCurve, HoldsItsEndsAndRunsThroughItsKeys) {
    AnimationCurve curve{{1, 5}, {2, 7}, {4, 7}, {5, 1}};
    for (auto [time, value] : {std::pair{-3.0f, 5.0f}, {1, 5}, {2, 7}, {3, 7}, {4, 7}, {5, 1}, {9, 1}}) {
        EXPECT_FLOAT_EQ(curve.Evaluate(time), value) << time;
    }
    for (float time = 0; time < 6; time += 0.01f) EXPECT_LE(curve.Evaluate(time), 7.0001f);
    EXPECT_EQ(AnimationCurve{}.Evaluate(1), 0);
    EXPECT_FLOAT_EQ(AnimationCurve::Linear().Evaluate(0.3f), 0.3f);
    EXPECT_FLOAT_EQ(AnimationCurve::EaseInOut().Evaluate(0.25f), 0.15625f);
}

// 1 ___
//      |
// 0    |___
TEST(AnimationCurve, StepsAtInfiniteSlopes) {
    AnimationCurve curve{{0, 1}, {1, 0}};
    curve.Items[1].InTangent = std::numeric_limits<float>::infinity();
    EXPECT_EQ(curve.Evaluate(0.99f), 1);
    EXPECT_EQ(curve.Evaluate(1), 0);
}

// A weight of 1 keeps the slope of its key all the way, one of 0 drops it at once.
TEST(AnimationCurve, WeighsItsSlopes) {
    AnimationCurve curve{{0, 0, 0, 0, 0, 1}, {1, 1, 0, 0, 1, 0}};  // time 3ss·t + 0 + …: steep in the middle
    EXPECT_LT(curve.Evaluate(0.3f), 0.05f);
    EXPECT_NEAR(curve.Evaluate(0.5f), 0.5f, 1e-3f);
    EXPECT_GT(curve.Evaluate(0.7f), 0.95f);
    float before = 0;
    AnimationCurve restore{{0, 0, -0.8f, -0.8f, 0, 0.8f}, {1, 1, -1.4f, -1.4f, 0.7f, -0.1f}};
    for (float time = 0; time <= 1; time += 0.001f) {
        EXPECT_NEAR(restore.Evaluate(time), before, 0.05f) << time;  // no jumps
        before = restore.Evaluate(time);
    }
}

TEST(AnimationCurve, IsAListOfKeysInData) {
    AnimationCurve curve;
    ReadJson(R"([{"Time": 1, "Value": 2}, {"Time": 0, "Value": 1, "OutTangent": 0}])", "test.json", curve);
    EXPECT_EQ(curve.Evaluate(0), 1);
    AnimationCurve again;
    ReadJson(WriteJson(curve), "test.json", again);
    for (float time : {0.2f, 0.5f, 0.9f}) EXPECT_EQ(again.Evaluate(time), curve.Evaluate(time));
}

TEST(Gradient, BlendsColoursAndAlphaSeparately) {
    Gradient gradient;
    ReadJson(R"({"ColorKeys": [{"Value": "#ff0000", "Time": 0.5}, {"Value": "#0000ff", "Time": 1}],
                 "AlphaKeys": [{"Alpha": 0, "Time": 0}, {"Alpha": 1, "Time": 0.5}, {"Alpha": 0, "Time": 0.5}]})",
             "test.json", gradient);
    EXPECT_EQ(gradient.Evaluate(0.25f), (Color{1, 0, 0, 0.5f}));
    EXPECT_EQ(gradient.Evaluate(0.75f), (Color{0.5f, 0, 0.5f, 0}));
    EXPECT_EQ(gradient.Evaluate(7), (Color{0, 0, 1, 0}));
    EXPECT_EQ(Gradient{}.Evaluate(0), Color{});
}

}  // namespace
