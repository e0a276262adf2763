/*
 * Gives access to the time of day as a fraction that can be observed and set: 0.25 is 06:00 and
 * 0.75 is 18:00. A second interface offers just the setter.
 */
#pragma once
#include "engine/base/ReactiveProperty.h"

namespace game {
using namespace engine;

class IDayNightCycle {
public:
    virtual ~IDayNightCycle() = default;
    virtual IReadOnlyReactiveProperty<float>& NormalizedTime() = 0;  // 0 to 1: midnight to midnight
    virtual float TimeScale() const = 0;
    virtual void SetTimeScale(float timeScale) = 0;
    virtual void SetNormalizedTime(float normalizedTime) = 0;
};
/// For the developers' panel.
class IDayNightCycleCheatService {
public:
    virtual ~IDayNightCycleCheatService() = default;
    virtual void SetNormalizedTime(float normalizedTime) = 0;
};

}  // namespace game
