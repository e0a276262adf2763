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

/// Ready-made routines for small jobs. Each is returned, not started, but for those that take a component: these start
/// on it at once. Actions may be none.
struct CoroutineExtention {
    using Action = Delegate<void()>;
    using Progress = Delegate<void(float)>;

    static bool IsPaused;  // holds the lerps still

    static Routine WaitAndStart(float time, Action act);  // s
    static Routine WaitForFramesAndStart(int frames, Action act);
    static Routine WaitForRealTimeAndStart(float time, Action action);
    static Routine WaitForEndOfFrameAndStart(Action act);
    static Routine WaitForTimerFrameAndStart(int frames, Action act) { return WaitForFramesAndStart(frames, act); }
    /// Tells 0 to 1 over so many seconds, once a frame; the end one frame later.
    static Routine StartLerp(float time, Progress func, Action endFunc = nullptr, bool useRealtime = false);
    /// As StartLerp, at the end of each frame; there it tells the last value once more before the new one.
    static Routine EndOfFrameLerp(float time, Progress func, Action endFunc = nullptr);
    /// Ends when all is read; the scene then appears by itself.
    static Routine LoadScene(std::string sceneName, float delay, SceneMode loadMode);
    /// Switches them on and off, faster and faster within the first second.
    static Routine BlinkCoroutine(std::vector<Ref<Renderer>> renderers, float delayBeforeStart, float duration,
                                  Action act = nullptr);
    static Routine FlickerCoroutine(std::vector<Ref<Renderer>> renderers, float delayBeforeStart, float duration,
                                    Action act = nullptr) {
        return BlinkCoroutine(std::move(renderers), delayBeforeStart, duration, std::move(act));
    }
    /// Brings the game's speed back to normal over so many real seconds.
    static Routine RestoreTimeScale(float restoreDuration);

    static Routine WaitAndStart(Component* behaviour, float time, Action act);
    static Routine WaitEndOfFrameAndStart(Component* behaviour, Action act);
    static Routine StartLerp(Component* behaviour, float duration, Progress act, Action finalFunction = nullptr,
                             bool useRealtime = false);
    static Routine LoadScene(Component* behaviour, std::string sceneName, float delay, SceneMode loadMode);

    /// In a container of the routine host, which the caller gives back.
    static ICoroutineContainer* WaitAndStartInContainer(float time, Action act);
};

}  // namespace game
