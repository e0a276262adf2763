/*
 * Declares two real-time timers that are thin views over saved records, one of them pausable.
 * Since the state lies in the record, several timer objects over the same record agree with each
 * other, and a timer can be recreated at will. Construct it, call Start, then query it; IsExpired
 * stays false until a start is recorded.
 */
#pragma once
#include <memory>

#include "game/metagame/entities/ITimer.h"

namespace game {

class IDateTimeProvider;
struct PausableTimerState;
struct TimerState;

/// Wraps a saved record and keeps nothing itself. The record's owner saves it.
class Timer final : public ITimer {
public:
    Timer(std::shared_ptr<TimerState> state, const IDateTimeProvider* dateTimeProvider);

    bool IsExpired() const override;
    bool IsStarted() const override;
    // Doesn't check for a running timer: calling it again begins a new wait from now.
    void Start(TimeSpan duration) override { Restart(duration); }
    TimeSpan RemainingTime() const override;
    float Progress() const override;
    // Resets the record to its defaults, so the timer counts as not started rather than as
    // expired.
    void Stop();
    void ChangeDuration(TimeSpan value);  // shortens it by this much
    void Restart(TimeSpan duration);
    DateTime StartTime() const;
    TimeSpan Duration() const;
    DateTime FinishTime() const { return StartTime() + Duration(); }

private:
    std::shared_ptr<TimerState> _state;
    // Borrowed, so the clock must outlive the timer.
    const IDateTimeProvider& _dateTimeProvider;
};

class PausableTimer final : public IPausableTimer {
public:
    PausableTimer(std::shared_ptr<PausableTimerState> state, const IDateTimeProvider* dateTimeProvider);

    bool IsExpired() const override;
    bool IsStarted() const override;
    void Start(TimeSpan duration) override { Restart(duration); }
    TimeSpan RemainingTime() const override;
    float Progress() const override;
    bool IsPaused() const override;
    void Pause() override;
    void Resume() override;
    void Stop() override;
    void Restart(TimeSpan duration);
    DateTime StartTime() const;
    TimeSpan Duration() const;
    // Doesn't include a pause in progress; it moves later only when Resume shifts the start.
    DateTime FinishTime() const { return StartTime() + Duration(); }

private:
    std::shared_ptr<PausableTimerState> _state;
    const IDateTimeProvider& _dateTimeProvider;
};

}  // namespace game
