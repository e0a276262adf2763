/*
 * Compares a saved UTC moment with the present, reports the seconds left and raises the trigger
 * once the moment is reached. The timer manager drives this through Tick. Afterwards a repeating
 * timer schedules its next moment and a single one stops, unless a handler has chosen a new time.
 * Since the next moment counts from now, time spent with the game closed causes one trigger, not
 * one per missed interval.
 */
#include "game/common/timers/Timer.h"

#include <cstdlib>

#include "engine/base/Format.h"
#include "engine/base/Math.h"
#include "engine/base/Ref.h"
#include "game/common/timers/TimerManager.h"

namespace game::DefaultUtils {

Timer::Timer(std::string timerName, int delayInSeconds, bool autoRegisterNextTrigger, bool autoStartTimer)
    : _timerName(std::move(timerName)),
      _delayInSeconds(delayInSeconds),
      _autoRegisterNextTrigger(autoRegisterNextTrigger) {
    InitDelay(delayInSeconds);
    // Added before any outside handler can be.
    _timerTriggerAction.Add({this, &Timer::ScheduleAfterTrigger});
    if (autoStartTimer) Start();
}

Timer::~Timer() {
    // The manager may already be gone, and unlike Stop() this must not throw then.
    if (TimerManager* manager = TimerManager::Instance()) manager->UnregisterTimer(this);
}

DateTimeStorageData& Timer::TriggerDate() {
    if (_nextTimerTrigger == nullptr) _nextTimerTrigger = std::make_unique<DateTimeStorageData>(_timerName, true);
    return *_nextTimerTrigger;
}

int Timer::Seconds() { return Truncate((TriggerDate().Value() - DateTime::UtcNow()).TotalSeconds()); }

bool Timer::IsStarted() const {
    const TimerManager* manager = TimerManager::Instance();
    return manager != nullptr && manager->IsStarted(this);
}

void Timer::Start() { TimerManager::Register(this); }
void Timer::Start(TimeSpan duration) {
    SetNextTriggerTime(DateTime::UtcNow() + duration);
    Start();
}
void Timer::Stop() { TimerManager::Unregister(this); }

int Timer::SecondsToTrigger() {
    int seconds = Seconds();
    // Seconds are truncated, so with 0.9 s left this is 0 and the trigger is raised.
    if (seconds >= 1) {
        _timerUpdateAction(seconds);
        return seconds;
    }
    // A handler may delete this timer, so no member may be touched afterwards before self is
    // checked.
    Ref<Timer> self = this;
    // Cleared first, so that just a change made during the trigger counts.
    _isRescheduled = false;
    _timerTriggerAction();
    if (!self || _isRescheduled) return seconds;  // the action has set its own time
    if (_autoRegisterNextTrigger) {
        Schedule();
    } else {
        Stop();
    }
    return seconds;
}

void Timer::SetNextTriggerTime(DateTime date) {
    TriggerDate().SetValue(date);
    _isRescheduled = true;
}

void Timer::RegisterNextTriggerDate() {
    Schedule();
    _isRescheduled = true;
}

void Timer::InitDelay(int delay) {
    _delayInSeconds = delay;
    const auto year = [](DateTime date) { return std::atoi(date.ToText().c_str()); };  // 1 if never stored
    // A date never stored or at least two calendar years old is replaced: in 2025, one from 2023
    // is, one from 2024 is not.
    if (_autoRegisterNextTrigger && year(DateTime::UtcNow()) - year(TriggerDate().Value()) >= 2) Schedule();
}

void Timer::ScheduleAfterTrigger() {
    if (_autoRegisterNextTrigger) Schedule();
}

std::string Timer::GetFormatedTime(const std::string& format) {
    auto seconds = static_cast<std::int64_t>((TriggerDate().Value() - DateTime::UtcNow()).TotalSeconds());
    // 90061 s are 25 h, 1 min and 1 s, and give 1, 1 and 1.
    return Format(format, seconds / 3600 % 24, seconds / 60 % 60, seconds % 60);
}

}  // namespace game::DefaultUtils
