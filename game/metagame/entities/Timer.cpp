/*
 * Works out the timers' answers from a saved start time, a duration and the current clock, so
 * nothing has to tick while the game runs or is closed. A default start time means that the timer
 * isn't started. The pausable version also saves the moment of the pause, measures against it
 * while paused, and moves the start forward on resuming. The constructors check the duration and
 * may correct the start time in the record they are given.
 */
#include "game/metagame/entities/Timer.h"

#include <algorithm>

#include "game/common/AssertUtils.h"
#include "game/metagame/core/IDateTimeProvider.h"
#include "game/metagame/state/ActivityStates.h"
#include "game/metagame/state/OfferStates.h"

namespace game {

namespace {

// Zero is allowed and makes a timer that is over as soon as it starts.
void CheckDuration(TimeSpan duration, const char* name) {
    AssertUtils::IsValidArg(duration >= TimeSpan{}, name, "The value can't be negative");
}
/// A timer started while the device's clock was ahead would run for far too long, so it starts again now.
template <class State> void NotInTheFuture(State& state, DateTime now) {
    if (state.StartTime > now) state.StartTime = now;
}
// A timer of 10 s with 4 s left gives 1 - 0.4 = 0.6. When it is 5 s overdue the sum is 1.5, which
// is cut to 1.
float ProgressOf(const ITimer& timer, TimeSpan duration) {
    // Guards the division below; a wait of no length counts as complete.
    if (duration == TimeSpan{}) return 1;
    double left = static_cast<double>(timer.RemainingTime().Ticks) / static_cast<double>(duration.Ticks);
    return std::min(static_cast<float>(1 - left), 1.0f);
}

}  // namespace

Timer::Timer(std::shared_ptr<TimerState> state, const IDateTimeProvider* dateTimeProvider)
    : _state(AssertUtils::NotNull(state, "state")),
      _dateTimeProvider(AssertUtils::NotNull(dateTimeProvider, "dateTimeProvider")) {
    CheckDuration(_state->Duration, "Duration");
    NotInTheFuture(*_state, _dateTimeProvider.UtcNow());
}

// The IsStarted test is needed because the finish time of an unstarted timer is counted from the
// default date, which would look long past.
bool Timer::IsExpired() const { return IsStarted() && RemainingTime() <= TimeSpan{}; }
bool Timer::IsStarted() const { return StartTime() > DateTime{}; }
TimeSpan Timer::RemainingTime() const { return FinishTime() - _dateTimeProvider.UtcNow(); }
float Timer::Progress() const { return ProgressOf(*this, Duration()); }
DateTime Timer::StartTime() const { return _state->StartTime; }
TimeSpan Timer::Duration() const { return _state->Duration; }
void Timer::Stop() { *_state = {}; }
// The start time stays, so the finish moves closer. A duration of 30 s cut by 10 s leaves 20 s;
// cut by 40 s it stops at zero, and a started timer is then over.
void Timer::ChangeDuration(TimeSpan value) { _state->Duration = std::max(_state->Duration - value, TimeSpan{}); }
void Timer::Restart(TimeSpan duration) {
    CheckDuration(duration, "duration");
    *_state = {_dateTimeProvider.UtcNow(), duration};
}

PausableTimer::PausableTimer(std::shared_ptr<PausableTimerState> state, const IDateTimeProvider* dateTimeProvider)
    : _state(AssertUtils::NotNull(state, "state")),
      _dateTimeProvider(AssertUtils::NotNull(dateTimeProvider, "dateTimeProvider")) {
    CheckDuration(_state->Duration, "Duration");
    // Only an unpaused record is corrected. Moving the start of a paused one to the present could
    // put it after PauseTime, and IsPaused would turn false.
    if (_state->PauseTime == DateTime{}) NotInTheFuture(*_state, _dateTimeProvider.UtcNow());
}

bool PausableTimer::IsExpired() const { return IsStarted() && RemainingTime() <= TimeSpan{}; }
bool PausableTimer::IsStarted() const { return StartTime() > DateTime{}; }
// While paused, the saved pause time stands in for the clock, so the remaining time and the
// progress stay frozen.
TimeSpan PausableTimer::RemainingTime() const {
    return FinishTime() - (IsPaused() ? _state->PauseTime : _dateTimeProvider.UtcNow());
}
float PausableTimer::Progress() const { return ProgressOf(*this, Duration()); }
// No flag is saved: a pause time later than the start is what marks a pause, and Resume clears it
// again.
bool PausableTimer::IsPaused() const { return StartTime() < _state->PauseTime; }
DateTime PausableTimer::StartTime() const { return _state->StartTime; }
TimeSpan PausableTimer::Duration() const { return _state->Duration; }
void PausableTimer::Pause() {
    // A finished timer can't be paused, and a second call keeps the first pause time, so the time
    // already spent paused isn't lost.
    if (IsStarted() && !IsExpired() && !IsPaused()) _state->PauseTime = _dateTimeProvider.UtcNow();
}
void PausableTimer::Resume() {
    if (!IsPaused()) return;
    // Shifts the start by the length of the pause. A 60 s timer started at 100 and paused at 130
    // has 30 s left; resumed at 200, it gets start 170 and finish 230, so 30 s are still left.
    _state->StartTime = _state->StartTime + (_dateTimeProvider.UtcNow() - _state->PauseTime);
    _state->PauseTime = {};
}
void PausableTimer::Stop() { *_state = {}; }
// Replaces the whole record, including the pause time, so restarting a paused timer also ends its
// pause.
void PausableTimer::Restart(TimeSpan duration) {
    CheckDuration(duration, "duration");
    *_state = {_dateTimeProvider.UtcNow(), {}, duration};
}

}  // namespace game
