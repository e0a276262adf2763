/*
 * Checks two things drawn on or between units: a link that grows from one transform to another and
 * gives its line back when an end disappears, and the tilt of a suit's wings, calculated from the
 * flight direction.
 */
#include <gtest/gtest.h>

#include "engine/base/Geometry.h"
#include "engine/effects/LineRenderer.h"
#include "engine/loop/FrameLoop.h"
#include "engine/scene/SceneObject.h"
#include "game/units/animator/WingsSuit.h"
#include "game/units/body/VisualLinkService.h"

namespace game {
namespace {

struct WornThingsTest : testing::Test {
    void TearDown() override { FrameLoop::Reset(); }
};

TEST_F(WornThingsTest, ALinkGrowsSagsAndIsUsedAgain) {
    auto* links = SceneObject::Create("Links")->Add<VisualLinkService>();
    Transform& from = SceneObject::Create("From")->GetTransform();
    SceneObject* end = SceneObject::Create("To");
    end->GetTransform().SetPosition({4, 0, 0});
    VisualLinkConfig config;
    config.WidthCurve = {{0, 0.1f}, {1, 0.1f}};
    config.LineCount = 5;
    config.Amplitude = 1;
    config.StartEffectDuration = 0.5f;
    const auto link = links->Spawn(&from, &end->GetTransform(), config);
    const Ref<LineRenderer> line = link->Line;
    FrameLoop::Step(0.25f);
    // The middle one of five points is halfway along the 4 m and off the straight line by the full
    // amplitude of 1.
    EXPECT_TRUE(IsSamePlace(line->Points()[2], {2, 1, 0}));
    // The points span the whole distance from the start; growth is shown by the width alone. After
    // 0.25 of 0.5 s the first half is visible and the rest has zero width.
    EXPECT_TRUE(IsSamePlace(line->Points()[4], {4, 0, 0}));
    EXPECT_GT(line->WidthOverLength.Evaluate(0.1f), 0);
    EXPECT_EQ(line->WidthOverLength.Evaluate(0.9f), 0) << "it has not got that far";
    for (int i = 0; i < 3; ++i) FrameLoop::Step(0.25f);
    EXPECT_GT(line->WidthOverLength.Evaluate(0.9f), 0);

    // The link notices by itself that its end is gone and empties the line, which the next Spawn
    // hands out again.
    end->Destroy();
    for (int i = 0; i < 2; ++i) FrameLoop::Step(0.1f);
    EXPECT_TRUE(line->Points().empty());
    EXPECT_EQ(links->Spawn(&from, &from, config)->Line, line);
}

TEST_F(WornThingsTest, WingsTiltWithTheFlight) {
    const auto* suit = SceneObject::Create("Suit", nullptr, false)->Add<WingsSuit>();
    struct Case {
        Vector3 Forward;
        float State;
    };
    for (const Case& c :
         {Case{{1, 0, 0}, 0}, Case{{0, 1, 1}, 1}, Case{{0, -2, 0}, -1}, Case{{0, 0.4142136f, 1}, 0.5f}}) {
        EXPECT_NEAR(suit->GetWingsState(c.Forward), c.State, 1e-4f);
    }
}

}  // namespace
}  // namespace game
