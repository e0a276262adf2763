#pragma once
#include "engine/base/Type.h"
#include "engine/loop/Routine.h"
#include "engine/scene/Component.h"
#include "game/camera/ICameraSlowMotion.h"
#include "game/common/time/SlowMotionSettings.h"

namespace game {
using namespace engine;

class ICoroutineContainer;

/// Slow motion for cameras. Durations are in real time, so the slowed game doesn't lengthen them.
class CameraSlowMotionComponent : public Component, public ICameraSlowMotion {
public:
    void StartSlowMotionDelay(float duration) override;
    void StartSlowMotion(const SlowMotionSettings& config) override;

private:
    bool TryBegin();
    Routine Slow(float duration);
    Routine FollowCurve(SlowMotionSettings config);

    float slowMotionTimeScale = 0.2f;
    ICoroutineContainer* _container = nullptr;
    DESCRIBED(CameraSlowMotionComponent)
};

}  // namespace game
