#include "game/common/tweens/FloatTransition.h"

#include <cmath>

#include "engine/base/Math.h"
#include "engine/loop/Clock.h"

namespace game {

float FloatTransition::GetCurrentAcceleration(float /*deltaTime*/, float observedParameter) {
    float acceleration = GetTransitionAcceleration(GetNormalizedParameter(observedParameter));
    float speed = acceleration * _settings->TransitionAccelerationSpeed;
    _transitionAcceleration = MoveTowards(0, acceleration, speed * Clock::Delta());
    return speed;
}

float FloatTransition::GetNormalizedParameter(float observedParameter) const {
    return InverseLerp(0, _settings->MaxObservedValue, std::abs(observedParameter));
}

float FloatTransition::GetTransitionAcceleration(float targetAcceleration) const {
    return _settings->AccelerationCurve.Evaluate(std::abs(targetAcceleration - _transitionAcceleration)) + 1;
}

DESCRIBE(FloatTransitionSettings, TransitionAccelerationSpeed, AccelerationCurve, MaxObservedValue)

}  // namespace game
