#pragma once
#include "engine/base/AnimationCurve.h"

namespace game {
using namespace engine;

struct FloatTransitionSettings {
    float TransitionAccelerationSpeed = 0;
    AnimationCurve AccelerationCurve;
    float MaxObservedValue = 0;

    DESCRIBED(FloatTransitionSettings)
};

class IFloatTransition {
public:
    virtual ~IFloatTransition() = default;
    virtual float GetCurrentAcceleration(float deltaTime, float observedParameter) = 0;
};

/// A speed that increases with the distance to its target.
class FloatTransition final : public IFloatTransition {
public:
    explicit FloatTransition(const FloatTransitionSettings* settings) : _settings(settings) {}
    /// Always uses the frame's own time, whatever `deltaTime` is.
    float GetCurrentAcceleration(float deltaTime, float observedParameter) override;
    float GetNormalizedParameter(float observedParameter) const;
    float GetTransitionAcceleration(float targetAcceleration) const;

private:
    const FloatTransitionSettings* _settings;
    float _transitionAcceleration = 0;
};

}  // namespace game
