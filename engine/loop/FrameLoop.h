#pragma once

namespace engine {

struct FrameLoop {
    static void Step(float seconds);  // one whole frame: what tests and headless play call
    static void Reset();  // ends everything that still waits, and all process-wide state: between tests
};

}  // namespace engine
