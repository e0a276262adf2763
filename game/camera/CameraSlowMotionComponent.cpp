#include "game/camera/CameraSlowMotionComponent.h"

#include "engine/base/Math.h"
#include "engine/loop/Clock.h"
#include "engine/loop/Waits.h"
#include "game/common/routines/CoroutineRunnerRoot.h"
#include "game/common/time/ITimeScaleService.h"

namespace game {

DESCRIBE(CameraSlowMotionComponent, slowMotionTimeScale)

bool CameraSlowMotionComponent::TryBegin() {
    if (_timeScaleService == nullptr) return false;
    if (_container == nullptr) _container = CoroutineRunnerRoot::Instance().GetContainer();
    return !_container->IsPlaying();
}
void CameraSlowMotionComponent::StartSlowMotionDelay(float duration) {
    if (TryBegin()) _container->Start(Slow(duration));
}
void CameraSlowMotionComponent::StartSlowMotion(const SlowMotionSettings& config) {
    if (TryBegin() && config.duration > 0) _container->Start(FollowCurve(config));
}

Routine CameraSlowMotionComponent::Slow(float duration) {
    _timeScaleService->SetTimeScale(slowMotionTimeScale);
    co_await RealSeconds{duration};
    _timeScaleService->ResetTimeScale();
}

Routine CameraSlowMotionComponent::FollowCurve(SlowMotionSettings settings) {
    constexpr float Slowest = 0.01f;
    const float start = Clock::RealTime();
    for (float t = 0; t <= 1; t = (Clock::RealTime() - start) / settings.duration) {
        _timeScaleService->SetTimeScale(Clamp(settings.scaleCurve.Evaluate(t), Slowest, 1.0f));
        co_await NextFrame{};
        _timeScaleService->ResetTimeScale();
    }
}

}  // namespace game
