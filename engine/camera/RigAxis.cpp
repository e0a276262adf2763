#include "engine/camera/RigAxis.h"

#include <algorithm>
#include <cmath>

namespace engine {

DESCRIBE(RigAxis, Value, Input, Min, Max, Wraps, MaxSpeed, SpeedUpTime, SlowDownTime)

void RigAxis::Step(float seconds) {
    if (seconds <= 0) return;
    const float wanted = Input * MaxSpeed;
    const float time = std::abs(wanted) > std::abs(_speed) ? SpeedUpTime : SlowDownTime;
    const float most = time > 0 ? MaxSpeed / time * seconds : std::abs(wanted - _speed);
    _speed += std::clamp(wanted - _speed, -most, most);
    Value += _speed * seconds;
    const float range = Max - Min;
    if (Wraps && range > 0) {
        Value -= std::floor((Value - Min) / range) * range;
    } else if (Value != std::clamp(Value, Min, std::max(Min, Max))) {
        Value = std::clamp(Value, Min, std::max(Min, Max));
        _speed = 0;
    }
}

}  // namespace engine
