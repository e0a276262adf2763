#pragma once
#include <cstdint>

namespace engine {

struct Clock {
    static float Time();   // scaled seconds since start, constant within a frame
    static float Delta();  // scaled; the fixed step inside a physics step
    static float RealTime();
    static float RealDelta();
    static double PreciseRealTime();  // RealTime() is a millisecond off after some hours
    static std::int64_t Frame();
    static float TimeScale();  // set only by the time-scale service
    static void SetTimeScale(float scale);
    static float FixedStep();  // s, of physics
    static void SetFixedStep(float seconds);
    static float StepRemainder();  // 0..1: how far this frame is between the last physics step and the next
};

}  // namespace engine
