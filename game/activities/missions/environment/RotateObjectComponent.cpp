#include "game/activities/missions/environment/RotateObjectComponent.h"

#include "engine/base/Geometry.h"
#include "engine/base/Math.h"
#include "engine/loop/Clock.h"
#include "engine/loop/Waits.h"
#include "engine/scene/Transform.h"

namespace game {

DESCRIBE(RotateObjectComponent, x, y, z, startDelay, movingObject, angleOffset, rotateSpeed, continueCycle, easingCurve,
         pauseDuration)

void RotateObjectComponent::OnEnabled() {
    _currentIteration = 0;
    StartRoutine(RotateRoutine());
}

Routine RotateObjectComponent::RotateRoutine() {
    co_await Seconds{startDelay};
    for (;; ++_currentIteration) {
        const bool isBack = !continueCycle && _currentIteration % 2 == 1;
        const Vector3 axes{x ? 1.0f : 0, y ? 1.0f : 0, z ? 1.0f : 0};
        co_await Swing(axes * (isBack ? -angleOffset : angleOffset));
        if (pauseDuration > 0) co_await Seconds{pauseDuration};
    }
}

Routine RotateObjectComponent::Swing(Vector3 offset) {
    const float duration = Length(offset) / rotateSpeed;
    Vector3 applied{0};
    for (float time = 0; time <= duration; time += Clock::Delta()) {
        // If there is no angle, the duration is 0.
        const float share = duration > 0 ? Clamp01(easingCurve.Evaluate(time / duration)) : 1;
        const Vector3 target = offset * share;
        movingObject->SetLocalRotation(movingObject->LocalRotation() * FromEuler(target - applied));
        applied = target;
        co_await NextFrame{};
    }
}

}  // namespace game
