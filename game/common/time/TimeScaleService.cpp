/*
 * Changes the game's speed at once or gradually, and remembers earlier requests so that they can
 * be restored. Setting pushes the former value and resetting pops it; both then go through the
 * same two ways of applying a value.
 */
#include "game/common/time/TimeScaleService.h"

#include <algorithm>
#include <utility>

#include "engine/loop/Clock.h"
#include "engine/loop/Waits.h"
#include "game/common/Binding.h"

namespace game {

BINDING(TimeScaleService) { builder.BindInterfacesTo<TimeScaleService>(); }

// From 1, requests for 0 and then 0.5 leave 1 and 0 on the stack. Two resets give 0 and then 1,
// and further ones stay at 1.
void TimeScaleService::Push(float value) { _timeScales.push_back(std::exchange(_previousValue, value)); }

float TimeScaleService::Pop() {
    _previousValue = 1;
    if (!_timeScales.empty()) {
        _previousValue = _timeScales.back();
        _timeScales.pop_back();
    }
    return _previousValue;
}

void TimeScaleService::ChangeAtOnce(float value) {
    // A gradual change still running would overwrite the new value in the next frame.
    _timeScaleRoutine.Stop();
    Clock::SetTimeScale(value);
    _onTimeScaleChanged();
}

void TimeScaleService::ChangeSlowly(float duration, float target, Delegate<bool()> cancellation) {
    _timeScaleRoutine.Stop();
    _timeScaleRoutine = Change(duration, target, std::move(cancellation));
    _timeScaleRoutine.Start(*this);
}

// Starts from the clock's present scale, which may lie between two requests if an earlier change
// was interrupted. Cancelling leaves the scale where it is and does not touch the stack, but the
// event is still raised.
Routine TimeScaleService::Change(float duration, float target, Delegate<bool()> cancellation) {
    float elapsed = 0, start = Clock::TimeScale();
    while (elapsed <= duration && !cancellation()) {
        co_await NextFrame{};
        // Real time, because scaled time would stand still at a scale of 0.
        elapsed += Clock::RealDelta();
        float part = duration > 0 ? std::clamp(elapsed / duration, 0.0f, 1.0f) : 1;
        // Going from 1 to 0 in 2 s, the scale is 0.75 after 0.5 s. The last step sets the target
        // itself, free of rounding.
        Clock::SetTimeScale(part >= 1 ? target : start + (target - start) * part);
    }
    _onTimeScaleChanged();
}

void TimeScaleService::SetTimeScale(float timeScaleTarget) {
    Push(timeScaleTarget);
    ChangeAtOnce(timeScaleTarget);
}
void TimeScaleService::ResetTimeScale() { ChangeAtOnce(Pop()); }
void TimeScaleService::SetTimeScale(float freezeDuration, float timeScaleTarget, Delegate<bool()> cancellation) {
    Push(timeScaleTarget);
    ChangeSlowly(freezeDuration, timeScaleTarget, std::move(cancellation));
}
void TimeScaleService::ResetTimeScale(float unfreezeDuration, Delegate<bool()> cancellation) {
    ChangeSlowly(unfreezeDuration, Pop(), std::move(cancellation));
}

}  // namespace game
