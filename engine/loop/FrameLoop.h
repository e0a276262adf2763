#pragma once

namespace engine {

/// One frame, in order. What a module does in a phase it registers beside its code, with a FrameHook.
enum class FramePhase {
    SystemEvents,  // what the window tells
    Input,         // input callbacks

    // Physics steps of Clock::FixedStep(), none while paused. Each:
    FixedUpdate,         // components
    FixedTick,           // the container's
    TransformsToBodies,  // written transforms go into physics
    Wheels,
    Simulation,
    ContactEvents,
    AfterPhysicsStep,  // coroutines that wait for it

    Start,             // the container's startables, once
    FirstFrame,        // components that are new
    Update,            // components
    Tick,              // the container's, in registration order
    Tasks,             // tasks that wait for the update phase
    Routines,          // routines that wait for it
    Tweens,            // each on game or real time
    Animation,         // parameters, transitions, events; root motion; the pose
    BeforeLateUpdate,  // coroutines that wait for it
    LateUpdate,        // components
    LateTick,          // the container's
    CameraRig,
    AfterLateUpdate,  // coroutines that wait for it
    Save,             // the one merged write of the saved game
    BeforeLayout,     // canvases
    Layout,
    BeforeDrawing,
    Drawing,
    EndOfFrame,   // coroutines that wait for it
    Destruction,  // what was given to Destroy, and what was let go
    Count
};

/// static const FrameHook animate{FramePhase::Animation, &AnimateAll};
/// Hooks of one phase run in no promised order: an order that matters has a phase of its own.
struct FrameHook {
    FrameHook(FramePhase phase, void (*run)());
};
/// Brings a module's process-wide state back to how it was at start:  static const ResetHook reset{&ForgetAll};
struct ResetHook {
    explicit ResetHook(void (*reset)());
};

struct FrameLoop {
    static void Step(float seconds);  // one whole frame: what tests and headless play call
    static void Finish();             // quitting: those who wait for the end of the frame's logic, and the last save
    static void Reset();              // ends everything that still waits, and all process-wide state: between tests
};

}  // namespace engine
