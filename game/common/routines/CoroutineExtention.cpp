#include "game/common/routines/CoroutineExtention.h"

#include <cmath>

#include "engine/base/Math.h"
#include "engine/loop/Clock.h"
#include "engine/loop/FrameLoop.h"
#include "engine/loop/Waits.h"
#include "engine/render/Renderer.h"
#include "game/common/routines/CoroutineRunnerRoot.h"

namespace game {
namespace {

const ResetHook s_reset{[] { CoroutineExtention::IsPaused = false; }};

float ShareOf(float timer, float time) { return time > 0 ? Clamp01(timer / time) : 1; }

void SwitchAll(const std::vector<Ref<Renderer>>& renderers, bool on) {
    for (const Ref<Renderer>& renderer : renderers) {
        if (renderer) renderer->SetEnabled(on);
    }
}

}  // namespace

bool CoroutineExtention::IsPaused = false;

Routine CoroutineExtention::WaitAndStart(float time, Action act) {
    co_await Seconds{time};
    act();
}

Routine CoroutineExtention::WaitForFramesAndStart(int frames, Action act) {
    for (int i = 0; i < frames; ++i) co_await NextFrame{};
    act();
}

Routine CoroutineExtention::WaitForRealTimeAndStart(float time, Action action) {
    co_await RealSeconds{time};
    action();
}

Routine CoroutineExtention::WaitForEndOfFrameAndStart(Action act) {
    co_await EndOfFrame{};
    act();
}

Routine CoroutineExtention::StartLerp(float time, Progress func, Action endFunc, bool useRealtime) {
    float timer = 0, progress = 0;
    while (progress < 1) {
        if (IsPaused) {
            co_await NextFrame{};
            continue;
        }
        progress = ShareOf(timer, time);
        func(progress);
        co_await NextFrame{};
        timer += useRealtime ? Clock::RealDelta() : Clock::Delta();
    }
    endFunc();
}

Routine CoroutineExtention::EndOfFrameLerp(float time, Progress func, Action endFunc) {
    float timer = 0, progress = 0;
    while (progress < 1) {
        if (IsPaused) {
            co_await EndOfFrame{};
            continue;
        }
        progress = ShareOf(timer, time);
        func(progress);
        co_await EndOfFrame{};
        func(progress);
        timer += Clock::Delta();
    }
    endFunc();
}

Routine CoroutineExtention::LoadScene(std::string sceneName, float delay, SceneMode loadMode) {
    constexpr float ReadProgress = 0.9f;
    if (delay > 0) co_await Seconds{delay};
    auto loading = SceneLoading::Start(std::move(sceneName), loadMode);
    while (loading->Progress() < ReadProgress && loading->Done().IsRunning()) co_await NextFrame{};
    // The loading is cancelled when nobody holds it any more, but it still has to add the scene to the world.
    struct Keeper {
        static Task<> UntilDone(std::shared_ptr<SceneLoading> held) { co_await held->Done(); }
    };
    Keeper::UntilDone(std::move(loading)).Forget();
}

Routine CoroutineExtention::BlinkCoroutine(std::vector<Ref<Renderer>> renderers, float delayBeforeStart, float duration,
                                           Action act) {
    constexpr float SlowestBlink = 15, Acceleration = 20;  // radians per second
    co_await Seconds{delayBeforeStart};
    if (renderers.empty()) {
        act();
        co_return;
    }
    for (float t = 0; t < duration; t += Clock::Delta()) {
        float eased = Clamp01(1 - std::cos(t * 1.5707964f));
        SwitchAll(renderers, std::sin(Clock::Time() * (SlowestBlink + Acceleration * (t < 1 ? eased : 1))) > 0);
        co_await NextFrame{};
    }
    SwitchAll(renderers, true);
    act();
}

Routine CoroutineExtention::RestoreTimeScale(float restoreDuration) {
    const float start = Clock::TimeScale();
    if (Approximately(start, 1)) {
        Clock::SetTimeScale(1);
        co_return;
    }
    float elapsed = 0;
    while (elapsed < restoreDuration) {
        co_await NextFrame{};
        if (Clock::TimeScale() == 0) continue;  // leave a pause that began in the meantime
        elapsed += Clock::RealDelta();
        Clock::SetTimeScale(elapsed < restoreDuration ? Lerp(start, 1, elapsed / restoreDuration) : 1);
    }
}

Routine CoroutineExtention::WaitAndStart(Component* behaviour, float time, Action act) {
    return behaviour->StartRoutine(WaitAndStart(time, std::move(act)));
}
Routine CoroutineExtention::WaitEndOfFrameAndStart(Component* behaviour, Action act) {
    return behaviour->StartRoutine(WaitForEndOfFrameAndStart(std::move(act)));
}
Routine CoroutineExtention::StartLerp(Component* behaviour, float duration, Progress act, Action finalFunction,
                                      bool useRealtime) {
    return behaviour->StartRoutine(StartLerp(duration, std::move(act), std::move(finalFunction), useRealtime));
}
Routine CoroutineExtention::LoadScene(Component* behaviour, std::string sceneName, float delay, SceneMode loadMode) {
    return behaviour->StartRoutine(LoadScene(std::move(sceneName), delay, loadMode));
}

ICoroutineContainer* CoroutineExtention::WaitAndStartInContainer(float time, Action act) {
    ICoroutineContainer* container = CoroutineRunnerRoot::Instance().GetContainer();
    container->Start(WaitAndStart(time, std::move(act)));
    return container;
}

}  // namespace game
