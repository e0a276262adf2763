#pragma once

namespace engine {

/// One frame, in order. A module registers its work for a phase beside its code, with a FrameHook.
enum class FramePhase {
    SystemEvents,  // from the window
    Input,         // input callbacks

    // Physics steps of Clock::FixedStep(), none while paused. Each:
    FixedUpdate,         // components
    FixedTick,           // the container's
    TransformsToBodies,  // written transforms go into physics
    Wheels,
    Simulation,
    ContactEvents,
    AfterPhysicsStep,  // coroutines waiting for it

    Start,             // the container's startables, once
    FirstFrame,        // new components
    Update,            // components
    Tick,              // the container's, in registration order
    Tasks,             // tasks waiting for the update phase
    Routines,          // routines waiting for it
    Tweens,            // each on game or real time
    Animation,         // parameters, transitions, events; root motion; the pose
    BeforeLateUpdate,  // coroutines waiting for it
    LateUpdate,        // components
    LateTick,          // the container's
    CameraRig,
    AfterLateUpdate,  // coroutines waiting for it
    Save,             // the one merged write of the saved game
    BeforeLayout,     // canvases
    Layout,
    BeforeDrawing,
    Drawing,
    EndOfFrame,   // coroutines waiting for it
    Destruction,  // objects given to Destroy, and released ones
    Count
};

/// static const FrameHook animate{FramePhase::Animation, &AnimateAll};
/// Hooks of one phase run in no particular order: if the order matters, they need separate phases.
struct FrameHook {
    FrameHook(FramePhase phase, void (*run)());
};
/// Restores a module's process-wide state to how it was at start: static const ResetHook reset{&ForgetAll};
struct ResetHook {
    explicit ResetHook(void (*reset)());
};

struct FrameLoop {
    /// One whole frame. Held: only Clock::PreciseRealTime() goes on.
    static void Step(float seconds, bool isHeld = false);
    static void Finish();  // when quitting: runs waits for the end of the frame's logic, and the last save
    static void Reset();   // between tests: ends everything still waiting, and clears all process-wide state
};

}  // namespace engine
