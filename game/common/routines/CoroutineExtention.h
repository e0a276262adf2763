#pragma once
#include <string>
#include <vector>

#include "engine/base/Delegate.h"
#include "engine/loop/Routine.h"
#include "engine/scene/SceneLoading.h"

namespace engine {
class Renderer;
}

namespace game {
using namespace engine;

class ICoroutineContainer;

/// Ready-made routines for small jobs. They are returned without being started, except for those that take a component:
/// these start on it at once. Actions may be empty.
struct CoroutineExtention {
    using Action = Delegate<void()>;
    using Progress = Delegate<void(float)>;

    static bool IsPaused;  // pauses the lerps

    static Routine WaitAndStart(float time, Action act);  // s
    static Routine WaitForFramesAndStart(int frames, Action act);
    static Routine WaitForRealTimeAndStart(float time, Action action);
    static Routine WaitForEndOfFrameAndStart(Action act);
    static Routine WaitForTimerFrameAndStart(int frames, Action act) { return WaitForFramesAndStart(frames, act); }
    /// Reports 0 to 1 over this many seconds, once per frame; calls the end action one frame later.
    static Routine StartLerp(float time, Progress func, Action endFunc = nullptr, bool useRealtime = false);
    /// Like StartLerp, but at the end of each frame, where it repeats the last value before reporting the new one.
    static Routine EndOfFrameLerp(float time, Progress func, Action endFunc = nullptr);
    /// Ends when everything is read; the scene then appears on its own.
    static Routine LoadScene(std::string sceneName, float delay, SceneMode loadMode);
    /// Switches the renderers on and off, getting faster over the first second.
    static Routine BlinkCoroutine(std::vector<Ref<Renderer>> renderers, float delayBeforeStart, float duration,
                                  Action act = nullptr);
    static Routine FlickerCoroutine(std::vector<Ref<Renderer>> renderers, float delayBeforeStart, float duration,
                                    Action act = nullptr) {
        return BlinkCoroutine(std::move(renderers), delayBeforeStart, duration, std::move(act));
    }
    /// Brings the game's speed back to normal over this many real seconds.
    static Routine RestoreTimeScale(float restoreDuration);

    static Routine WaitAndStart(Component* behaviour, float time, Action act);
    static Routine WaitEndOfFrameAndStart(Component* behaviour, Action act);
    static Routine StartLerp(Component* behaviour, float duration, Progress act, Action finalFunction = nullptr,
                             bool useRealtime = false);
    static Routine LoadScene(Component* behaviour, std::string sceneName, float delay, SceneMode loadMode);

    /// Uses a container of the routine host, which the caller must return.
    static ICoroutineContainer* WaitAndStartInContainer(float time, Action act);
};

}  // namespace game
