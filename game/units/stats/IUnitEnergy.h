#pragma once
#include "engine/base/ReactiveProperty.h"

namespace game {
using namespace engine;

/// Stamina for sprinting.
class IUnitEnergy {
public:
    virtual ~IUnitEnergy() = default;
    virtual IReadOnlyReactiveProperty<float>& Energy() = 0;  // 0 to 1
    virtual IReadOnlyReactiveProperty<bool>& IsAvailable() = 0;
    virtual void Update(bool isAttemptToSpend, float deltaTime) = 0;
    virtual void Reset() = 0;
    virtual void SetEndurance(float endurance) = 0;  // how many times longer than usual it lasts
};

}  // namespace game
