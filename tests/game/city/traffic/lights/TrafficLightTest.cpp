/*
 * Steps the frame loop through one and a half cycles of two opposed traffic lights. Both
 * controllers share the durations and one service, which must synchronize them after they are
 * constructed. At set moments the table gives the expected state and the time left for
 * pedestrians.
 */
#include <gtest/gtest.h>

#include "engine/loop/FrameLoop.h"
#include "engine/scene/SceneObject.h"
#include "game/city/traffic/CarTrafficConfigurations.h"
#include "game/city/traffic/lights/TrafficLightController.h"
#include "game/city/traffic/lights/TrafficLightService.h"

namespace game {
namespace {

TEST(TrafficLight, TwoGroupsTakeTurns) {
    CarTrafficConfigurations durations;
    durations.stopSignalDuration = 10;
    durations.prepareSignalDuration = 3;
    TrafficLightService service;
    SceneObject* stop = SceneObject::Create("Stop");
    TrafficLightController* lights[2];
    for (int i = 0; i < 2; ++i) {
        lights[i] = SceneObject::Create("Light")->Add<TrafficLightController>();
        lights[i]->isStopOnStart = i == 0;
        lights[i]->Construct(&durations, &service);
    }
    lights[0]->stopObjects = {stop};
    service.SynchronizeLights();

    using enum TrafficLightState;
    // Wait lasts 3 s and Move or Stop 10 s, so the changes fall at 3, 13, 16 and 26 s. At 12.5 s
    // the second light still has 0.5 s of Stop plus 3 s of Wait, hence 3.5.
    struct {
        float Until;  // s
        TrafficLightState First, Second;
        float ToCrossFirst, ToCrossSecond;  // s, the time pedestrians have left
    } steps[] = {{2.5f, Wait, Wait, 0.5f, 0},
                 {12.5f, Move, Stop, 0, 3.5f},
                 {15.5f, Wait, Wait, 0, 0.5f},
                 {25.5f, Stop, Move, 3.5f, 0},
                 {27, Wait, Wait, 2, 0}};
    float now = 0;
    for (const auto& step : steps) {
        for (; now < step.Until; now += 0.25f) FrameLoop::Step(0.25f);
        EXPECT_EQ(lights[0]->State(), step.First) << now;
        EXPECT_EQ(lights[1]->State(), step.Second) << now;
        EXPECT_EQ(stop->IsActive(), step.First != Move) << now;
        // The tolerance is just over one frame of 0.25 s.
        EXPECT_NEAR(lights[0]->SecondsToCross(), step.ToCrossFirst, 0.3f) << now;
        EXPECT_NEAR(lights[1]->SecondsToCross(), step.ToCrossSecond, 0.3f) << now;
    }
    service.SetAllSignals(Stop);
    // 50 s is longer than a full cycle of 26 s, so a light still cycling would have moved on.
    for (int i = 0; i < 200; ++i) FrameLoop::Step(0.25f);
    EXPECT_EQ(lights[1]->State(), Stop);
    FrameLoop::Reset();
}

}  // namespace
}  // namespace game
