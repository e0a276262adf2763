#include "game/camera/CameraSlowMotionComponent.h"

#include <gtest/gtest.h>

#include "engine/loop/Clock.h"
#include "engine/loop/FrameLoop.h"
#include "engine/scene/SceneObject.h"
#include "game/common/time/SlowMotionSettings.h"
#include "game/common/time/TimeScaleService.h"

namespace game {
namespace {

struct CameraSlowMotionTest : testing::Test {
    ~CameraSlowMotionTest() override { FrameLoop::Reset(); }
    static void Pass(float seconds) {
        for (float passed = 0; passed < seconds - 0.025f; passed += 0.05f) FrameLoop::Step(0.05f);
    }

    TimeScaleService TimeScales;
    CameraSlowMotionComponent& Camera = *SceneObject::Create("Eye")->Add<CameraSlowMotionComponent>();
};

TEST_F(CameraSlowMotionTest, LastsInRealTimeAndIgnoresOthersMeanwhile) {
    Camera.StartSlowMotionDelay(0.4f);
    EXPECT_FLOAT_EQ(Clock::TimeScale(), 0.2f);
    Pass(0.2f);
    Camera.StartSlowMotionDelay(0.4f);
    Pass(0.3f);
    EXPECT_FLOAT_EQ(Clock::TimeScale(), 1);
}

TEST_F(CameraSlowMotionTest, LeavesAMenusPauseAlone) {
    SlowMotionSettings curve;
    curve.duration = 0.4f;
    curve.scaleCurve = AnimationCurve::Constant(0.5f);
    const auto play = [&](bool byCurve) {
        byCurve ? Camera.StartSlowMotion(curve) : Camera.StartSlowMotionDelay(0.4f);
    };
    for (const bool byCurve : {false, true}) {
        play(byCurve);
        Pass(0.1f);
        TimeScales.SetTimeScale(0);  // a menu
        for (int i = 0; i < 20; ++i) {
            Pass(0.05f);
            EXPECT_EQ(Clock::TimeScale(), 0) << byCurve << i;
        }
        TimeScales.ResetTimeScale();
        Pass(0.1f);
        EXPECT_FLOAT_EQ(Clock::TimeScale(), 1);
    }
}

}  // namespace
}  // namespace game
