#include "game/camera/CameraSlowMotionComponent.h"

#include "engine/base/Math.h"
#include "engine/loop/Clock.h"
#include "engine/loop/Waits.h"
#include "game/common/routines/CoroutineRunnerRoot.h"

namespace game {

DESCRIBE(CameraSlowMotionComponent, slowMotionTimeScale)

bool CameraSlowMotionComponent::TryBegin() {
    if (_container == nullptr) _container = CoroutineRunnerRoot::Instance().GetContainer();
    return !_container->IsPlaying() && Clock::TimeScale() > 0;
}
void CameraSlowMotionComponent::StartSlowMotionDelay(float duration) {
    if (TryBegin()) _container->Start(Slow(duration));
}
void CameraSlowMotionComponent::StartSlowMotion(const SlowMotionSettings& config) {
    if (TryBegin() && config.duration > 0) _container->Start(FollowCurve(config));
}

// If a menu opens meanwhile, it pauses the game; closing it returns to normal speed, and the slow motion is over.

Routine CameraSlowMotionComponent::Slow(float duration) {
    const float usual = Clock::TimeScale(), slow = slowMotionTimeScale;
    Clock::SetTimeScale(slow);
    co_await RealSeconds{duration};
    if (Clock::TimeScale() == slow) Clock::SetTimeScale(usual);
}

Routine CameraSlowMotionComponent::FollowCurve(SlowMotionSettings settings) {
    constexpr float Slowest = 0.01f;
    const float start = Clock::RealTime(), usual = Clock::TimeScale();
    for (float t = 0; t <= 1; t = (Clock::RealTime() - start) / settings.duration) {
        const float slow = Clamp(settings.scaleCurve.Evaluate(t), Slowest, 1.0f);
        Clock::SetTimeScale(slow);
        co_await NextFrame{};
        if (Clock::TimeScale() != slow) co_return;
    }
    Clock::SetTimeScale(usual);
}

}  // namespace game
