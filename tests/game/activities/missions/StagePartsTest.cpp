// The parts of stages, tested one by one.
#include <gtest/gtest.h>

#include "engine/base/Errors.h"
#include "engine/base/Geometry.h"
#include "engine/loop/FrameLoop.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Templates.h"
#include "engine/scene/Transform.h"
#include "game/activities/missions/stages/DriftStage.h"
#include "game/activities/missions/stages/parts/StagePath.h"
#include "game/activities/missions/stages/parts/StageTime.h"
#include "game/activities/missions/stages/tornado/TornadoSegment.h"
#include "game/activities/missions/utility/CountdownStarterWrapper.h"
#include "game/world/props/ThrowPlayerFromVehicleBlock.h"

namespace stage_parts_test {

using namespace game;

struct StagePartsTest : testing::Test, Lifetime {
    void TearDown() override { FrameLoop::Reset(); }
    static SceneObject* Read(const std::string& text) {
        std::vector<bool> wasActive;
        SceneObject* root = Templates::Read(text, "test.json", wasActive).front();
        root->SetActive(true);
        return root;
    }
    static void Play(float seconds) {
        for (int i = 0; i < static_cast<int>(seconds * 50 + 0.5f); ++i) FrameLoop::Step(0.02f);
    }
};

//  angle   0  20  20  20  120  20  20
//             |-slide--|  spin |-slide
TEST_F(StagePartsTest, SlidesScoreOnceTheyLast) {
    DriftStageConfig config;
    config.DriftPointsMultiplier = 100;
    config.MinMaxDriftSpeed = {0, 10};
    config.MinMaxDriftAngle = {0, 40};
    config.MinMaxDriftTime = {0, 1};
    DriftScore score(config);
    float time = 0;
    const auto drive = [&](float angle) { return score.Update(20, angle, time += 0.5f, 0.5f); };
    EXPECT_FALSE(drive(0));
    EXPECT_FALSE(drive(-20)) << "its first moment is too short to count";
    EXPECT_TRUE(drive(-20));
    EXPECT_FLOAT_EQ(score.Slide(), 12.5f) << "half of the angle, half of the time, half a second";
    EXPECT_TRUE(drive(20));
    EXPECT_FLOAT_EQ(score.Slide(), 37.5f);
    EXPECT_FALSE(drive(120)) << "that is a spin";
    EXPECT_FLOAT_EQ(score.Slide(), 0);
    EXPECT_FALSE(drive(20));
    EXPECT_FLOAT_EQ(score.Total(), 37.5f);
    EXPECT_FLOAT_EQ(score.Best(), 37.5f);
    EXPECT_EQ(score.SlideCount(), 2);
}

TEST_F(StagePartsTest, APathShowsOnlyItsNextPoint) {
    std::vector<Ref<SceneObject>> points;
    for (float x : {0.0f, 3.0f, 50.0f}) {
        SceneObject* point = SceneObject::Create("Point", nullptr, false);
        point->GetTransform().SetPosition({x, 0, 0});
        points.emplace_back(point);
    }
    const auto shown = [&points] {
        std::string all;
        for (const Ref<SceneObject>& point : points) all += point->IsActive() ? 'x' : '.';
        return all;
    };
    StagePath path(points, {0, 2, 0});
    EXPECT_EQ(shown(), "...");
    path.SetIsActive(true);
    EXPECT_EQ(shown(), "x..");
    EXPECT_FALSE(path.TryReach({0, 5.1f, 0})) << "height counts";
    EXPECT_TRUE(path.TryReach({0, 0, 5}));
    EXPECT_EQ(shown(), ".x.") << "one point at a time, also when two are near";
    EXPECT_TRUE(path.TryReach({0, 0, 0}));
    path.SetIsActive(false);
    EXPECT_EQ(shown(), "...");
    EXPECT_FLOAT_EQ(path.PointOfInterest()->PositionProvider().Position().x, 50);
    EXPECT_TRUE(path.TryReach({50, 0, 0}));
    EXPECT_TRUE(path.IsComplete());
    EXPECT_FALSE(path.TryReach({50, 0, 0}));
    EXPECT_THROW(StagePath({}, {}), InvalidOperationError);
}

TEST_F(StagePartsTest, TheLastSecondsAreCountedDownOnce) {
    struct Popups : ICountdownPopupService {
        int Shown = 0;
        CancellationToken Token;
        Task<> CountdownAsync(int, CountdownMessageConfig, CancellationToken token) override {
            ++Shown;
            Token = token;
            return TaskSource<>().GetTask();
        }
    } popups;
    CountdownStarterWrapper countdown(&popups, 60, {.FinalMessage = "Over"}, 5);
    countdown.Interrupt();
    countdown.TryStart(0.12f);
    EXPECT_EQ(popups.Shown, 0) << "7 s are left";
    countdown.TryStart(0.09f);
    countdown.TryStart(0.05f);
    EXPECT_FALSE(countdown.Start().has_value());
    EXPECT_EQ(popups.Shown, 1);
    EXPECT_FALSE(popups.Token.IsCancelled());
    countdown.Interrupt();
    EXPECT_TRUE(popups.Token.IsCancelled());
    EXPECT_EQ(StageTime::ToText(75.4f), "01:15");
    EXPECT_EQ(StageTime::ToText(-1), "00:00");
}

TEST_F(StagePartsTest, ASegmentIsClearedWithItsLastObstacle) {
    SceneObject* object = Read(R"([{"name": "Segment",
        "components": [{"$type": "TornadoSegment", "EnterPoint": "Segment/Top", "obstacleSet": ["Segment/A", "Segment/B"]}],
        "children": [{"name": "Top", "position": [0, 40, 0]}, {"name": "A"}, {"name": "B"}]}])");
    auto* segment = object->Get<TornadoSegment>();
    Play(0.1f);
    EXPECT_FLOAT_EQ(segment->Length(), 40);
    int cleared = 0;
    segment->OnSegmentCleared().Add({this, [&cleared](ITornadoSegment*) { ++cleared; }});
    object->GetTransform().Find("A")->Object().SetActive(false);
    EXPECT_FALSE(segment->IsCleared());
    object->GetTransform().Find("B")->Object().Destroy();
    Play(0.1f);
    EXPECT_TRUE(segment->IsCleared());
    EXPECT_EQ(cleared, 1);
}

//  0 ------ 2 m ------ 4 m, one metre per second
TEST_F(StagePartsTest, ThingsMoveAlongTheirAnchors) {
    const struct {
        const char* Loop;
        float After5Seconds;
    } cases[] = {{"Repeat", 1}, {"PingPong", 3}, {"Loop", 3}};
    for (const auto& [loop, expected] : cases) {
        SceneObject* object = Read(std::string(R"([{"name": "Way", "components": [{"$type": "MoveObjectComponent",
            "movingObject": "Way/Cart", "moveSpeed": 1, "anchors": ["Way/A", "Way/B", "Way/C"], "loopType": ")") +
                                   loop + R"("}], "children": [{"name": "A"}, {"name": "B", "position": [2, 0, 0]},
            {"name": "C", "position": [4, 0, 0]}, {"name": "Cart"}]}])");
        Play(5);
        EXPECT_NEAR(object->GetTransform().Find("Cart")->LocalPosition().x, expected, 0.15f) << loop;
    }
}

//      o 10°     x gone
//     /     . 30°
//    car -->
TEST_F(StagePartsTest, AThrownDriverFliesTowardsTheNearestTarget) {
    SceneObject* object = Read(R"([{"name": "Alley", "components": [{"$type": "ThrowPlayerFromVehicleBlock",
        "targets": ["Alley/Near", "Alley/Gone", "Alley/Far"]}], "children": [
        {"name": "Near", "position": [1.763, 0, 10], "components": [{"$type": "TargetForThrowPlayer"}]},
        {"name": "Gone", "position": [0.5, 0, 10], "active": false, "components": [{"$type": "TargetForThrowPlayer"}]},
        {"name": "Far", "position": [-5.77, 0, 10], "components": [{"$type": "TargetForThrowPlayer"}]}]}])");
    const auto* block = object->Get<ThrowPlayerFromVehicleBlock>();
    const Vector3 bent = block->AutoAim({0, 0, 20}, Vector3{0});
    EXPECT_NEAR(Length(bent), 20, 1e-3f);
    EXPECT_NEAR(Angle(bent, Vector3{1.763f, 0, 10}), 0, 0.1f);
    EXPECT_EQ(block->AutoAim({20, 0, 0}, Vector3{0}), (Vector3{20, 0, 0})) << "too far off";
    const Vector3 nearly{3.4f, 0, 20};
    EXPECT_EQ(block->AutoAim(nearly, Vector3{0}), nearly) << "it meets one anyway";
}

}  // namespace stage_parts_test
